/*
 * Decides which welfare pages the player may open and puts the selected one on screen. Two
 * switches over the page number do the work: isWelfareOffered() holds the rule for each page, and
 * makeWelfareView() builds its view. The constructor starts on the first page offered and ties the
 * rules to level changes. A selection, whether by tap or by the newly_welfareChangeTab event, ends
 * in setTabIndex(), which shows one view and hides the others. A new page needs a case in both
 * switches.
 */
#include "features/welfare/welfare_panel.h"

#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/global_data.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/server_clock.h"
#include "data/static/hero/new_module_level_config.h"
#include "data/static/welfare/welfare_template.h"
#include "features/welfare/welfare_exp_view.h"
#include "features/welfare/welfare_gift_view.h"
#include "features/welfare/welfare_level_view.h"
#include "features/welfare/welfare_rank_award_panel.h"
#include "features/welfare/welfare_sign_view.h"
#include "features/welfare/welfare_zhi_zun_view.h"
#include "ui/kit/controls/red_dot.h"
#include "ui/kit/windows/tab_group.h"
#include "ui/window_pages.h"

namespace {

constexpr int CHANNEL_WITHOUT_MONTH_CARD = 55;

// Read in two places: the notice page shows this text, and isWelfareOffered() withholds the page
// while the text is empty.
std::string getNotice() { return descriptions("100001"); }

Ref<View> makeNoticeView() {
  auto view = make<View>("WelfareNoticeView");
  view->showArt("titleBg", "outPic/welfareSign_bg.png");
  view->set("btnLabel_Copy1", texts("WelfarePanel.text8"));
  view->showRichText("scroll_View", getNotice());
  return view;
}

// For a number without a case the result is empty, and setTabIndex() then stores nothing, so
// subViews_ never holds a null view.
Ref<View> makeWelfareView(int page) {
  switch (page) {
    case WelfarePage::sign: return make<WelfareSignView>();
    case WelfarePage::monthCard: return make<WelfareZhiZunView>();
    case WelfarePage::levelGifts: return make<WelfareLevelView>();
    case WelfarePage::vipGifts: return make<WelfareVipView>();
    case WelfarePage::giftCode: return make<WelfareGiftView>();
    case WelfarePage::experience: return make<WelfareExpView>();
    case WelfarePage::rankAwards: return make<WelfareRankAwardPanel>();
    case WelfarePage::serverNotice: return makeNoticeView();
  }
  return {};
}

bool isWelfareOffered(int page) {
  using namespace NewModuleLevelConfig;
  int level = selfInfo().level;
  int64_t serverDay = daysBegunSinceOpening(serverTime(), globalData.openTime);
  switch (page) {
    case WelfarePage::sign: return level >= welfareSignLevel;
    case WelfarePage::monthCard:
      return !globalData.isShenHe() && globalData.sdkId != CHANNEL_WITHOUT_MONTH_CARD && level >= welfareMoonCardLevel;
    case WelfarePage::levelGifts: return level >= welfareLevelLevel;
    case WelfarePage::vipGifts: return true;
    case WelfarePage::giftCode: return !globalData.isShenHe();
    case WelfarePage::experience: return level >= welfareExpExchangeLevel;
    // Day RACE_DAYS itself still counts, and the page is withdrawn on the day after it.
    case WelfarePage::rankAwards: return level >= welfareSignLevel && serverDay <= WelfareRankAwardTemplateInfo::RACE_DAYS;
    case WelfarePage::serverNotice: return !getNotice().empty();
  }
  return false;
}

}  // namespace

WelfarePanel::WelfarePanel() : BasePanel("WelfarePanel"), tabs_(put<TabGroup>("tabs", TabGroup::WideColumn)) {
  std::vector<std::string> labels;
  // The list gives the order of the labels, which is not the order of the text numbers: text9
  // comes second.
  for (int textNumber : {1, 9, 2, 3, 4, 5, 6, 7, 8}) labels.push_back(texts(formatText("WelfarePanel.text%s", textNumber)));
  // The search needs no end test as long as vipGifts, which is offered at every level, is numbered
  // after sign.
  int first = WelfarePage::sign;
  while (!isWelfareOffered(first)) ++first;
  tabs_.setData(labels, [this](int page) { setTabIndex(page); }, first);
  showDaily([this] { showOfferedTabs(); });
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &WelfarePanel::showOfferedTabs, this);
  addRedDot(tabs_.button(WelfarePage::sign), {PopType::sign});
  addRedDot(tabs_.button(WelfarePage::monthCard), {PopType::gift});
  addRedDot(tabs_.button(WelfarePage::levelGifts), {PopType::level});
  addRedDot(tabs_.button(WelfarePage::vipGifts), {PopType::welfareVip});
  bus().addEventListener(GlobalEventType::newly_welfareChangeTab, &WelfarePanel::jumpToTab, this);
}

void WelfarePanel::showOfferedTabs() {
  // Sets each tab both ways, because a page can also close again, as rankAwards does once the race
  // days are over.
  for (int page = WelfarePage::sign; page <= WelfarePage::serverNotice; ++page) tabs_.setTabEnable(page, isWelfareOffered(page));
}

void WelfarePanel::jumpToTab(int page) {
  if (page >= WelfarePage::sign && page <= WelfarePage::serverNotice) tabs_.setIndex(page);
}

void WelfarePanel::setTabIndex(int page) {
  if (!subViews_.contains(page))
    if (auto view = makeWelfareView(page)) {
      at<Widget>("viewArea").add(*view);
      subViews_[page] = view;
    }
  // The map has one view for each page number, so at most one is enabled here.
  for (auto& [each, view] : subViews_) view->enabled(each == page);
}
