#include "features/welfare/welfare_panel.h"

#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/hero/new_module_level_config.h"
#include "features/welfare/welfare_exp_view.h"
#include "features/welfare/welfare_gift_view.h"
#include "features/welfare/welfare_level_view.h"
#include "features/welfare/welfare_rank_award_panel.h"
#include "features/welfare/welfare_sign_view.h"
#include "features/welfare/welfare_zhi_zun_view.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/windows/tab_group.h"

namespace {

constexpr int CHANNEL_WITHOUT_MONTH_CARD = 55, LAST_DAY_OF_RANK_AWARDS = 3;

std::string getNotice() { return descriptions("100001"); }

Ref<View> makeNoticeView() {
  auto view = make<View>("WelfareNoticeView");
  view->showArt("titleBg", "outPic/welfareSign_bg.png");
  view->set("btnLabel_Copy1", texts("WelfarePanel.text8"));
  view->showRichText("scroll_View", getNotice());
  return view;
}

Ref<View> makeWelfareView(int page) {
  switch (page) {
    case WelfarePanel::sign: return make<WelfareSignView>();
    case WelfarePanel::monthCard: return make<WelfareZhiZunView>();
    case WelfarePanel::levelGifts: return make<WelfareLevelView>();
    case WelfarePanel::vipGifts: return make<WelfareVipView>();
    case WelfarePanel::giftCode: return make<WelfareGiftView>();
    case WelfarePanel::experience: return make<WelfareExpView>();
    case WelfarePanel::rankAwards: return make<WelfareRankAwardPanel>();
    case WelfarePanel::serverNotice: return makeNoticeView();
  }
  return {};
}

bool isWelfareOffered(int page) {
  using namespace NewModuleLevelConfig;
  int level = selfInfo().level;
  int64_t serverDay = openServerDay(serverSeconds(), globalData.openTime);
  switch (page) {
    case WelfarePanel::sign: return level >= welfareSignLevel;
    case WelfarePanel::monthCard:
      return !globalData.isShenHe() && globalData.sdkId != CHANNEL_WITHOUT_MONTH_CARD && level >= welfareMoonCardLevel;
    case WelfarePanel::levelGifts: return level >= welfareLevelLevel;
    case WelfarePanel::vipGifts: return true;
    case WelfarePanel::giftCode: return !globalData.isShenHe();
    case WelfarePanel::experience: return level >= welfareExpExchangeLevel;
    case WelfarePanel::rankAwards: return level >= welfareSignLevel && serverDay <= LAST_DAY_OF_RANK_AWARDS;
    case WelfarePanel::serverNotice: return !getNotice().empty();
  }
  return false;
}

}  // namespace

WelfarePanel::WelfarePanel() : BasePanel("WelfarePanel"), tabs_(put<TabGroup>("tabs", TabGroup::WideColumn)) {
  std::vector<std::string> labels;
  for (int textNumber : {1, 9, 2, 3, 4, 5, 6, 7, 8}) labels.push_back(texts(formatText("WelfarePanel.text%s", textNumber)));
  int first = sign;
  while (!isWelfareOffered(first)) ++first;
  tabs_.setData(labels, [this](int page) { setTabIndex(page); }, first);
  showDaily([this] { showOfferedTabs(); });
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &WelfarePanel::showOfferedTabs, this);
  addRedDot(tabs_.button(sign), {PopType::sign});
  addRedDot(tabs_.button(monthCard), {PopType::gift});
  addRedDot(tabs_.button(levelGifts), {PopType::level});
  addRedDot(tabs_.button(vipGifts), {PopType::welfareVip});
  bus().addEventListener(GlobalEventType::newly_welfareChangeTab, &WelfarePanel::jumpToTab, this);
}

void WelfarePanel::showOfferedTabs() {
  for (int page = sign; page <= serverNotice; ++page) tabs_.setTabEnable(page, isWelfareOffered(page));
}

void WelfarePanel::jumpToTab(int page) {
  if (page >= sign && page <= serverNotice) tabs_.setIndex(page);
}

void WelfarePanel::setTabIndex(int page) {
  if (!subViews_.contains(page))
    if (auto view = makeWelfareView(page)) {
      at<Widget>("viewArea").add(*view);
      subViews_[page] = view;
    }
  for (auto& [each, view] : subViews_) view->enabled(each == page);
}
