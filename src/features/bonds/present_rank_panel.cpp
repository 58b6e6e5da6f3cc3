#include "features/bonds/present_rank_panel.h"

#include "core/notice.h"
#include "core/paths.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/friend_list.h"
#include "data/model/people/inspection.h"
#include "data/model/rank/cross_recharge_rank_info.h"
#include "data/model/system_date_info.h"
#include "data/static/hero/career_type.h"
#include "protocol/bonds.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/list_rows.h"
#include "ui/kit/controls/page_dots.h"
#include "ui/kit/shared/rank_medal.h"
#include "ui/kit/text/wording.h"

namespace {
constexpr int PLACES_A_PAGE = 6;
constexpr size_t PRIZE_CELLS = 3;

auto& placesOf(const PresentKind& kind) {
  auto& model = *models::crossRechargeRankInfo;
  return kind.rank.type == CrossRank::flowers ? model.flowerRankInfoList : model.yanhuaRankInfoList;
}
auto tiersOf(const PresentKind& kind) { return allTemplates::crossRechargeGiftTemplateList->getList(kind.rank.type); }
Rewards ownPrizes(const Rewards::Lists& entries) { return Rewards::ofCareer(entries, CareerType::getCareer(selfInfo().career)); }

Ref<Widget> makeTierRow(const PresentKind& kind, const CrossRechargeGiftTemplateInfo& tier) {
  auto row = make<View>(kind.rank.tierLayout);
  showRank(*row, "rankImg", "rankLabel", tier.minRank, texts("ChaosRankPanel.text10", tier.minRank, tier.maxRank));
  Rewards base = ownPrizes(tier.baseAward), extra = ownPrizes(tier.exAward);
  base.resize(std::min(base.size(), PRIZE_CELLS));
  showRewards(*row, "baseArea", base);
  if (!extra.empty()) showReward(*row, "cell", extra.back());
  row->set("content1", texts(kind.rank.conditionKey));
  row->set("content2", texts("FlowerRankGiftItemView.text2"));
  row->set("extendMoney", tier.conditionEx);
  return row;
}
}  // namespace

PresentRankItemView::PresentRankItemView(const PresentKind& kind) : View(kind.rank.rowLayout), kind_(kind) {
  picture(kind.rank.sendButton, paths::getUISource(kind.rank.icon));
  onTap(kind.rank.sendButton, [this] { give(); });
  onTap(kind.rank.infoButton, [this] { CommonMessageAdder::infoQuery(userId_); });
  setData(nullptr);
}

void PresentRankItemView::setData(const CrossRank::Place* place) {
  show("place", place != nullptr);
  if (!place) return;
  userId_ = place->userId;
  showRank(*this, "rankImg", "rankLabel", place->rank);
  set("playerName", withServer(place->serverId, place->name));
  show("vipImg", place->vipLevel > 0);
  set("vipLabel", place->vipLevel > 0 ? std::to_string(place->vipLevel) : "");
  set("fightLabel", place->fight);
  set("meiliLabel", place->value);
  for (auto icon : {kind_.rank.sendButton, kind_.rank.infoButton}) show(icon, place->serverId == selfInfo().serverId);
}

void PresentRankItemView::give() {
  if (models::friendList->isFriend(userId_) || userId_ == selfInfo().userId) bus().dispatch(kind_.showSend, userId_);
  else notice().tip(texts(kind_.rank.noFriendKey));
}

PresentRankGiftView::PresentRankGiftView(const PresentKind& kind)
    : PopUp(kind.rank.giftLayout),
      rows_(at<ListView>("itemView"), [&kind](int64_t index) { return makeTierRow(kind, *tiersOf(kind)[static_cast<size_t>(index)]); }) {
  set("titleLabel_Copy1", texts("FlowerRankGiftView.text1"));
  rows_.show(firstIndexes(tiersOf(kind).size()));
}

PresentRankPanel::PresentRankPanel(const PresentKind& kind)
    : PopUp(kind.rank.layout, "closeBtn_Copy1"),
      kind_(kind),
      beforeToday_(ownTotal()),
      clock_(at<Label>("timeLabel"), models::consumenGiftInfo->*kind.rank.ends, DayCountDown::LAST_HALF_MINUTE,
             DayCountDown::RANKINGS_CLOSE) {
  picture("titleBg", paths::getUISource(kind.rank.banner));
  richText("explainLabel", descriptions(kind.rank.help), palette::clay);
  set("emptyLabel", texts(kind.rank.emptyKey));
  show("emptyLabel", false);
  for (int row = 1; row <= PLACES_A_PAGE; ++row) rows_.push_back(&put<PresentRankItemView>(filled("row%s", row), kind));
  showCaptions();
  showFirstPrizes();
  std::string sendButton = filled("giving/%s", kind.rank.sendButton);
  picture(sendButton, paths::getUISource(kind.rank.icon));
  for (std::string_view place : {std::string_view(sendButton), std::string_view("giving")})  // the picture and the card around it
    onTap(place, [&kind] { bus().dispatch(kind.showSend, std::nullopt); });
  onTap("showAwardLinkImg", [this] { gifts_.open(kind_); });
  onSwipe(at<Widget>("itemView"), [this](int step) {
    if (int page = page_ + step; page >= 1 && page <= std::ssize(dots_)) setPage(page);
  });
  models::crossRechargeRankInfo->addEventListener(kind.rank.replied, &PresentRankPanel::takeReply, this);
  selfInfo().addEventListener(kind.rank.totalChanged, &PresentRankPanel::rankAgain, this);
  showPage();
  showDaily([this] { rankAgain(); });
}

// Requests the ranking again, because a present changes the ranks of its receiver and of other players.
void PresentRankPanel::rankAgain() {
  places_.clear();
  placesOf(kind_).clear();
  showOwnValue();
  SceneMessageSender::sendGetRankInfo(kind_.rank.type, page_, PLACES_A_PAGE);
}

int PresentRankPanel::ownTotal() const { return kind_.rank.type == CrossRank::flowers ? selfInfo().charm : selfInfo().renqi; }

void PresentRankPanel::showCaptions() {
  auto& rank = kind_.rank;
  std::string_view keys[] = {
      "FlowerRankPanel.text2", rank.ownValueKey,        rank.sendKey, "FlowerRankPanel.text5", "FlowerRankPanel.text6",
      "FlowerRankPanel.text7", "FlowerRankPanel.text8", rank.valueKey};
  for (int number = 0; auto key : keys) set(filled("content%s", ++number), texts(key));
  set("Label_359589_Copy0", texts("FlowerRankPanel.text10"));
  set("Label_777297", texts("FlowerRankPanel.text11"));
}

void PresentRankPanel::showFirstPrizes() {
  auto tiers = tiersOf(kind_);
  if (tiers.empty()) return;
  Rewards prizes = ownPrizes(tiers.front()->exAward), base = ownPrizes(tiers.front()->baseAward);
  prizes.insert(prizes.end(), base.rbegin(), base.rend());
  prizes.resize(std::min(prizes.size(), PRIZE_CELLS));
  showRewards(*this, "prizeArea", prizes, Align::Centre);
}

void PresentRankPanel::setPage(int page) {
  page_ = page;
  if (!places_.contains((page - 1) * PLACES_A_PAGE + 1)) SceneMessageSender::sendGetRankInfo(kind_.rank.type, page, PLACES_A_PAGE);
  showPage();
}

void PresentRankPanel::showPage() {
  for (int rank = (page_ - 1) * PLACES_A_PAGE; auto* row : rows_) {
    auto place = places_.find(++rank);
    row->setData(place == places_.end() ? nullptr : &place->second);
  }
  for (int page = 0; auto& dot : dots_) dot->frame(++page == page_ ? "btn/ui_radioBtn1_2.png" : "btn/ui_radioBtn1_1.png");
}

void PresentRankPanel::takeReply() {
  constexpr int LAST_TOLD = CrossRechargeGiftTemplateList::MAX_FLOWER_RANK;
  constexpr float DOT_STEP = 40;
  auto& reply = *models::crossRechargeRankInfo;
  for (auto& [rank, place] : placesOf(kind_)) places_[rank] = place;
  beforeToday_ = int64_t{ownTotal()} - reply.selfValue;
  showOwnValue();
  set("myRankLabel", reply.MyRank <= 0 || reply.MyRank > LAST_TOLD ? filled("%s+", LAST_TOLD) : std::to_string(reply.MyRank));
  show("emptyLabel", places_.empty());

  auto& strip = at<Widget>("pageList");
  auto pages = static_cast<float>(dots_.empty() ? reply.totalPage : 0);
  float step = std::min(DOT_STEP, strip.size().w / std::max(pages, 1.f));  // many dots are placed closer together
  for (float page = 0; page < pages; ++page) {
    auto& dot = dots_.emplace_back(make<Sprite>());
    dot->scale(std::min(0.6f, step / DOT_STEP));
    dot->position(strip.size().w / 2 + (page - (pages - 1) / 2) * step, strip.size().h / 2);
    strip.add(*dot);
  }
  showPage();
}

void PresentRankPanel::showOwnValue() { set("own/meiliLabel", ownTotal() - beforeToday_); }
