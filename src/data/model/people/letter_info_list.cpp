#include "data/model/people/letter_info_list.h"

#include <algorithm>
#include <tuple>

#include "core/events/letter.h"
#include "data/model/system_date_info.h"
#include "data/static/goods/category_type.h"

Model<LetterInfoList> models::letterInfoList;

using namespace GlobalEventType;

LetterItemInfo::LetterItemInfo(const LetterRecord& record) : LetterRecord(record) {
  for (auto& item : goods) goodsList.push_back(make<GoodsInfo>(item));
  for (auto [id, amount] :
       {std::pair{CategoryType::goldItem + 0, gold}, {CategoryType::bindGoldItem + 0, bindGold}, {CategoryType::copperItem + 0, copper}}) {
    if (amount <= 0) continue;
    auto money = make<GoodsInfo>(id);
    money->count = amount;
    goodsList.push_back(money);
  }
}

// A letter sent at midnight may arrive while the client's clock still shows the day before, so the age is at least 0.
double LetterItemInfo::leftDay() const {
  auto& clock = *models::systemDateInfo;
  int64_t age = clock.getBetweenTimeDay(int64_t{sendDate} * 1000, clock.getSystemTime());
  return validDate / 24.0 - static_cast<double>(std::max<int64_t>(age, 0));
}

bool LetterItemInfo::canReceiveGoods() const {
  bool money = copper > 0 || gold > 0 || bindGold > 0;
  return (!goods.empty() && !(fetchState & goodsTaken)) || (money && !(fetchState & moneyTaken));
}

void LetterInfoList::updates(const LetterUpdate& message) {
  if (message.letters.empty()) return;
  for (auto& letter : message.letters) {
    std::erase_if(letterList_, [&](auto& old) { return old->letterId == letter.letterId; });
    letterList_.push_back(make<LetterItemInfo>(letter));
  }
  std::ranges::sort(letterList_, {}, [](auto& letter) { return std::tuple(letter->read, -int64_t{letter->sendDate}, ~letter->letterId); });
  dispatch(playerInfo_letterAdd);
}

Ref<LetterItemInfo> LetterInfoList::getLetter(int64_t letterId) const {
  auto letter = std::ranges::find_if(letterList_, [=](auto& each) { return each->letterId == letterId; });
  return letter == letterList_.end() ? nullptr : *letter;
}

void LetterInfoList::removeLetters(int64_t letterId) {
  if (std::erase_if(letterList_, [=](auto& letter) { return letter->letterId == letterId; })) dispatch(playerInfo_letterDelete, letterId);
}

void LetterInfoList::removeLettersAll(const std::vector<int64_t>& letterIds) {
  std::erase_if(letterList_, [&](auto& letter) { return std::ranges::find(letterIds, letter->letterId) != letterIds.end(); });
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
  letter->fetchState = fetchState;
  dispatch(playerInfo_letterAttach, letterId);
  return letter;
}

int LetterInfoList::getUnReadOrAttachCount() const {
  return static_cast<int>(std::ranges::count_if(letterList_, [](auto& letter) { return !letter->read || letter->canReceiveGoods(); }));
}
