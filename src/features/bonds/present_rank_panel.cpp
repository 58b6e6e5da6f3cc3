/*
 * Shows today's ranking for one kind of present, page by page, together with the player's own
 * value and the prizes. Requests go to the server for one page at a time; the answer lands in a
 * shared model, and onReply copies it into the panel's entries_, from which refreshPage fills a
 * fixed set of rows. Swiping uses entries already copied and requests a page only if it is
 * missing. When the player's own total changes, the copies are dropped and the current page is
 * requested again.
 */
#include "features/bonds/present_rank_panel.h"

#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/inspection.h"
#include "data/model/rank/cross_recharge_rank_info.h"
#include "data/model/system_date_info.h"
#include "engine/base/find.h"
#include "protocol/bonds.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/rankings/rank_medal.h"
#include "ui/kit/text/wording.h"

namespace {
// Both the number of row widgets in the layout and the page size sent to the server. The two must
// agree, because ranks are calculated from it.
constexpr int ROWS_PER_PAGE = 6;
constexpr size_t PRIZE_CELL_COUNT = 3;

// Returns a reference, because requestRanking() clears the model's list through it.
auto& receivedEntries(const PresentKind& kind) {
  auto& model = *models::crossRechargeRankInfo;
  return kind.ranking.type == CrossRank::flowers ? model.flowerRankInfoList : model.yanhuaRankInfoList;
}
auto prizeTiers(const PresentKind& kind) { return allTemplates::crossRechargeGiftTemplateList->getList(kind.ranking.type); }
Rewards ownPrizes(const std::vector<CareerReward>& entries) { return Rewards::ofCareer(entries, selfInfo().career); }

Ref<Widget> makeTierRow(const PresentKind& kind, const CrossRechargeGiftTemplateInfo& tier) {
  auto row = make<View>(kind.ranking.tierLayout);
  // A tier with ranks 4 to 10 passes the text "4~10".
  showRank(*row, "rankImg", "rankLabel", tier.minRank, formatText("%s~%s", tier.minRank, tier.maxRank));
  Rewards base = ownPrizes(tier.baseAward), extra = ownPrizes(tier.exAward);
  // Shortens but never pads: 5 rewards become 3, and 2 stay 2.
  base.resize(std::min(base.size(), PRIZE_CELL_COUNT));
  showRewards(*row, "baseArea", base);
  // There is one cell for the extra reward, so only the last entry is shown. back() would be
  // invalid on an empty list.
  if (!extra.empty()) showReward(*row, "cell", extra.back());
  row->set("content1", texts(kind.ranking.conditionKey));
  row->set("content2", texts(Word::extraReward));
  row->set("extendMoney", tier.conditionEx);
  return row;
}
}  // namespace

PresentRankItemView::PresentRankItemView(const PresentKind& kind) : View(kind.ranking.rowLayout), kind_(kind) {
  showArt(kind.ranking.sendButton, kind.ranking.iconFile);
  // Both handlers read userId_ when tapped, so they follow the player whom setData() last put into
  // this reused row.
  onTap(kind.ranking.sendButton, [this] { givePresent(); });
  onTap(kind.ranking.infoButton, [this] { CommonMessageAdder::infoQuery(userId_); });
  setData(nullptr);
}

void PresentRankItemView::setData(const CrossRank::Entry* entry) {
  show("place", entry != nullptr);
  if (!entry) return;
  userId_ = entry->userId;
  showRank(*this, "rankImg", "rankLabel", entry->rank);
  set("playerName", withServer(entry->serverId, entry->name));
  show("vipImg", entry->vipLevel > 0);
  set("vipLabel", entry->vipLevel > 0 ? std::to_string(entry->vipLevel) : "");
  set("fightLabel", entry->fight);
  set("meiliLabel", entry->value);
  // Giving a present and viewing details are offered only for players of the user's own server.
  for (auto icon : {kind_.ranking.sendButton, kind_.ranking.infoButton}) show(icon, entry->serverId == selfInfo().serverId);
}

void PresentRankItemView::givePresent() {
  // The player may also choose their own row. The ID opens the send panel with this receiver
  // already given.
  if (models::friendList->isFriend(userId_) || isSelf(userId_)) modules().open(kind_.showSendEvent, userId_);
  else notice().showTip(texts(kind_.ranking.noFriendKey));
}

PresentRankGiftView::PresentRankGiftView(const PresentKind& kind)
    : PopUp(kind.ranking.giftLayout),
      rows_(at<ListView>("itemView"), [&kind](int64_t index) { return makeTierRow(kind, *prizeTiers(kind)[index]); }) {
  set("titleLabel_Copy1", texts("FlowerRankGiftView.text1"));
  rows_.show(allIndexes(prizeTiers(kind).size()));
}

// kind_ must stay the first member, because ownTotal() already uses it while totalBeforeToday_ is
// initialized. Starting from the full total makes the player's value for today 0 until the server
// answers.
PresentRankPanel::PresentRankPanel(const PresentKind& kind)
    : PopUp(kind.ranking.layout, "closeBtn_Copy1"),
      kind_(kind),
      dots_(putPageDots(*this, "pageList")),
      totalBeforeToday_(ownTotal()),
      timeLeft_(at<Label>("timeLabel"), &(models::consumenGiftInfo->*kind.ranking.endTime), DayCountDown::RED_SECONDS,
                CrossRank::CLOSING_TIME_SECONDS) {
  showArt("titleBg", kind.ranking.bannerFile);
  showRichText("explainLabel", descriptions(kind.ranking.helpKey), palette::clay);
  set("emptyLabel", texts(kind.ranking.emptyKey));
  // Hidden until an answer has shown that the ranking really is empty.
  show("emptyLabel", false);
  for (int row = 1; row <= ROWS_PER_PAGE; ++row) rows_.push_back(&put<PresentRankItemView>(formatText("row%s", row), kind));
  showCaptions();
  showTopPrizes();
  std::string sendButton = formatText("giving/%s", kind.ranking.sendButton);
  showArt(sendButton, kind.ranking.iconFile);
  for (std::string_view widgetName : {std::string_view(sendButton), std::string_view("giving")})  // the picture and the card around it
    onTap(widgetName, [&kind] { modules().open(kind.showSendEvent, std::nullopt); });
  onTap("showAwardLinkImg", [this] { prizesPopUp_.open(kind_); });
  // While pageCount_ is 0, no page passes the check, so swiping has no effect before the first
  // answer.
  onSwipe(at<Widget>("itemView"), [this](int step) {
    if (int page = page_ + step; page >= 1 && page <= pageCount_) setPage(page);
  });
  models::crossRechargeRankInfo->addEventListener(kind.ranking.replyEvent, &PresentRankPanel::onReply, this);
  selfInfo().addEventListener(kind.ranking.totalChangedEvent, &PresentRankPanel::requestRanking, this);
  refreshPage();
  showDaily([this] { requestRanking(); });
}

// Requests the ranking again, because a present changes the ranks of its receiver and of other players.
void PresentRankPanel::requestRanking() {
  entries_.clear();
  // The model's list must be cleared too, or onReply() would copy its old entries back into
  // entries_. Only the current page is requested below; setPage() fetches the others when they are
  // visited. The rows keep their old content until the answer arrives.
  receivedEntries(kind_).clear();
  showOwnValue();
  SceneMessageSender::sendGetRankInfo(kind_.ranking.type, page_, ROWS_PER_PAGE);
}

int PresentRankPanel::ownTotal() const { return kind_.ranking.type == CrossRank::flowers ? selfInfo().charm : selfInfo().renqi; }

void PresentRankPanel::showCaptions() {
  auto& rank = kind_.ranking;
  std::string_view keys[] = {
      "FlowerRankPanel.text2", rank.ownValueKey,        rank.sendKey, "FlowerRankPanel.text5", "FlowerRankPanel.text6",
      "FlowerRankPanel.text7", "FlowerRankPanel.text8", rank.valueKey};
  for (auto [number, key] : numbered(keys)) set(formatText("content%s", number), texts(key));
  set("Label_359589_Copy0", texts("FlowerRankPanel.text10"));
  set("Label_777297", texts("FlowerRankPanel.text11"));
}

void PresentRankPanel::showTopPrizes() {
  auto tiers = prizeTiers(kind_);
  if (tiers.empty()) return;
  Rewards prizes = ownPrizes(tiers.front()->exAward), base = ownPrizes(tiers.front()->baseAward);
  // Extra rewards come first, then the base rewards from last to first. With extra A and base B,
  // C, D, the three cells show A, D, C.
  prizes.insert(prizes.end(), base.rbegin(), base.rend());
  prizes.resize(std::min(prizes.size(), PRIZE_CELL_COUNT));
  showRewards(*this, "prizeArea", prizes, Align::Centre);
}

void PresentRankPanel::setPage(int page) {
  page_ = page;
  // The first rank stands for the whole page: for page 3 the key is 2 * 6 + 1 = 13. If it is
  // missing, the page is requested, and its rows stay empty until onReply().
  if (!entries_.contains((page - 1) * ROWS_PER_PAGE + 1)) SceneMessageSender::sendGetRankInfo(kind_.ranking.type, page, ROWS_PER_PAGE);
  refreshPage();
}

void PresentRankPanel::refreshPage() {
  int firstRank = (page_ - 1) * ROWS_PER_PAGE + 1;
  // On page 2, firstRank is 7, so the rows show ranks 7 to 12. A rank without an entry empties its
  // row.
  for (auto [number, row] : numbered(rows_)) row->setData(findIn(entries_, firstRank + number - 1));
  dots_.show(pageCount_, page_);
}

void PresentRankPanel::onReply() {
  constexpr int LAST_EXACT_RANK = CrossRechargeGiftTemplateList::MAX_FLOWER_RANK;
  auto& reply = *models::crossRechargeRankInfo;
  // Adds to the pages already copied and replaces entries of the same rank. An answer for a page
  // the player has left is kept for later, since refreshPage() draws page_.
  for (auto& [rank, entry] : receivedEntries(kind_)) entries_[rank] = entry;
  // If the total is 500 and the server counts 30 for today, 470 is stored. When the total rises to
  // 520, showOwnValue() can show 50 before the next answer.
  totalBeforeToday_ = int64_t{ownTotal()} - reply.selfValue;
  showOwnValue();
  // A rank of 0 or one beyond the limit is shown as the limit with a plus sign, for both kinds.
  bool hasExactRank = reply.MyRank > 0 && reply.MyRank <= LAST_EXACT_RANK;
  set("myRankLabel", hasExactRank ? std::to_string(reply.MyRank) : formatText("%s+", LAST_EXACT_RANK));
  show("emptyLabel", entries_.empty());
  // The first answer with a page count fixes it for the life of the panel.
  if (pageCount_ == 0) pageCount_ = reply.totalPage;
  refreshPage();
}

void PresentRankPanel::showOwnValue() { set("own/meiliLabel", ownTotal() - totalBeforeToday_); }
