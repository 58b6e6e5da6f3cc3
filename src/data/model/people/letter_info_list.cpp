/*
 * Stores letters, orders them and reports changes by event. updates() turns server records into
 * LetterItemInfo objects, whose constructor merges items and money into one goods list. The other
 * changes find a letter by its id and do nothing if it is unknown. What can still be collected is
 * derived from the record's fetch flags, not from the goods list.
 */
#include "data/model/people/letter_info_list.h"

#include <algorithm>
#include <tuple>

#include "core/events/mail.h"
#include "data/model/server_clock.h"
#include "data/static/goods/category_type.h"
#include "engine/base/find.h"

Model<LetterInfoList> models::letterInfoList;

using namespace GlobalEventType;

LetterItemInfo::LetterItemInfo(const LetterRecord& record) : LetterRecord(record) {
  for (auto& item : goods) goodsList.push_back(make<GoodsInfo>(item));
  auto attachMoney = [this](int templateId, int amount) {
    // Money that the letter does not contain gets no entry: two items, gold 0 and copper 500 give
    // three entries.
    if (amount <= 0) return;
    auto money = make<GoodsInfo>(templateId);
    money->count = amount;
    goodsList.push_back(money);
  };
  attachMoney(CategoryType::goldItem, gold);
  attachMoney(CategoryType::bindGoldItem, bindGold);
  attachMoney(CategoryType::copperItem, copper);
}

// A letter sent at midnight may arrive while the client's clock still shows the day before, so the age is at least 0.
double LetterItemInfo::leftDay() const {
  auto& clock = *models::systemDateInfo;
  int64_t age = clock.getBetweenTimeDay(sendDate, serverTime());
  // validDate is in hours and the result in days: 36 hours at age 1 leave 0.5. The result is
  // negative once the letter is overdue.
  return validDate / 24.0 - static_cast<double>(std::max<int64_t>(age, 0));
}

bool LetterItemInfo::canReceiveGoods() const {
  bool hasMoney = copper > 0 || gold > 0 || bindGold > 0;
  // Items and money have separate flags. With the items taken but 10 gold left, the letter still
  // counts.
  return (!goods.empty() && !(fetchState & goodsTaken)) || (hasMoney && !(fetchState & moneyTaken));
}

void LetterInfoList::updates(const LetterUpdate& message) {
  if (message.letters.empty()) return;
  for (auto& letter : message.letters) {
    // A letter sent again replaces the old object, and if an id occurs twice in a message, the
    // last record wins.
    std::erase_if(letterList_, [&](auto& old) { return old->letterId == letter.letterId; });
    letterList_.push_back(make<LetterItemInfo>(letter));
  }
  // In descending order, !read puts unread letters first. The id makes the order definite for
  // equal dates.
  std::ranges::sort(letterList_, std::greater{},
                    [](auto& letter) { return std::tuple(!letter->read, letter->sendDate, letter->letterId); });
  dispatch(playerInfo_letterAdd);
}

Ref<LetterItemInfo> LetterInfoList::getLetter(int64_t letterId) const {
  return firstWith(letterList_, letterId, &LetterItemInfo::letterId);
}

void LetterInfoList::removeLetters(int64_t letterId) {
  if (std::erase_if(letterList_, [=](auto& letter) { return letter->letterId == letterId; })) dispatch(playerInfo_letterDelete, letterId);
}

void LetterInfoList::removeLettersAll(const std::vector<int64_t>& letterIds) {
  std::erase_if(letterList_, [&](auto& letter) { return contains(letterIds, letter->letterId); });
  dispatch(playerInfo_letterDeleteAll);
}

void LetterInfoList::changeReadState(int64_t letterId, bool read) {
  auto letter = getLetter(letterId);
  if (!letter) return;
  letter->read = read;
  dispatch(playerInfo_letterRead, letterId);
}

Ref<LetterItemInfo> LetterInfoList::changeAttachState(int64_t letterId, int fetchState) {
  auto letter = getLetter(letterId);
  if (!letter) return nullptr;
  // Replaces all flags, so the caller must pass the complete state, not just the flag that was
  // added.
  letter->fetchState = fetchState;
  dispatch(playerInfo_letterAttach, letterId);
  return letter;
}

int LetterInfoList::getUnReadOrAttachCount() const {
  return static_cast<int>(std::ranges::count_if(letterList_, [](auto& letter) { return !letter->read || letter->canReceiveGoods(); }));
}
