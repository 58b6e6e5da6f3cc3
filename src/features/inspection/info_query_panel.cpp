/*
 * Shows another player's details in tabs, the hero first and then the companions. The constructor
 * fills the header, picks the starting tab and disables the tabs of companions without a stage.
 * Choosing a tab calls setIndex(), which builds its page on first use, keeps it in pages_ and
 * leaves only that one enabled. The hero's data comes from record_, but the companions' data comes
 * from the shared models::inspectedCompanions, so both must describe the same player.
 */
#include "features/inspection/info_query_panel.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/model/companions/inspected_companions.h"
#include "data/model/hero/attribute_lines.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/hero/career_type.h"
#include "engine/base/find.h"
#include "features/inspection/xiaofei_compare_panel.h"
#include "protocol/companion_kind.h"
#include "ui/kit/people/role_display_view.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/tab_group.h"
#include "ui/menus/friendship.h"
#include "ui/rules/goods_info_tester.h"

namespace {

struct InspectionTab {
  std::string_view captionKey;
  InspectPage page;
  CompanionKind::Kind companion;
};
// A row's position plus 1 is the tab number that setIndex() and pages_ use, so moving a row moves
// its tab as well.
constexpr InspectionTab INSPECTION_TABS[] = {{"common.btnlabel25", InspectPage::role, CompanionKind::none},
                                             {Word::rider, InspectPage::rider, CompanionKind::rider},
                                             {Word::pet, InspectPage::pet, CompanionKind::pet},
                                             {Word::wing, InspectPage::wing, CompanionKind::wing},
                                             {Word::god, InspectPage::god, CompanionKind::god},
                                             {Word::sprite, InspectPage::sprite, CompanionKind::sprite},
                                             {Word::fazhen, InspectPage::fazhen, CompanionKind::fazhen},
                                             {Word::longhun, InspectPage::longhun, CompanionKind::longhun}};

// The hero's tab has kind none and passes without a lookup; a companion needs stage 1 or higher.
bool hasSomethingToShow(const InspectionTab& tab) {
  return tab.companion == CompanionKind::none || models::inspectedCompanions->of(tab.companion).stage > 0;
}

// Names after the second are dropped: A, B and C give "A、B".
std::string joinFirstTwo(const std::vector<std::string>& names) {
  if (names.empty()) return "";
  return names.size() == 1 ? names[0] : names[0] + "、" + names[1];
}

}  // namespace

// Both `record` and its playerInfo must be set, because the body reads them without a check.
InfoQueryPanel::InfoQueryPanel(Ref<PlayerInspection> record, InspectPage firstPage, std::function<void()> compare)
    : PopUp("InfoQueryPanel"), record_(std::move(record)), compare_(std::move(compare)) {
  constexpr int MIN_SHOWN_VIP_LEVEL = 2;
  auto& player = *record_->playerInfo;
  closeOnMapChange();
  set("nameLabel", player.nick, "  Lv.", player.level);
  set("vipLevelLabel", player.vipLevel);
  for (auto name : {"vipIcon", "vipLevelLabel"}) show(name, player.vipLevel >= MIN_SHOWN_VIP_LEVEL);

  std::vector<std::string> captions;
  int first = 1;
  for (auto [number, tab] : numbered(INSPECTION_TABS)) {
    captions.push_back(texts(tab.captionKey));
    // If the wanted page has nothing to show, `first` stays 1, the hero. A request for the wing
    // opens tab 4 if the wing has stage 1, but tab 1 if it has stage 0.
    if (tab.page == firstPage && hasSomethingToShow(tab)) first = number;
  }
  auto& tabs = put<TabGroup>("tabs", TabGroup::Column);
  tabs.setData(captions, [this](int tabNumber) { setIndex(tabNumber); }, first);
  for (auto [number, tab] : numbered(INSPECTION_TABS)) tabs.setTabEnable(number, hasSomethingToShow(tab));
}

void InfoQueryPanel::setIndex(int tabNumber) {
  if (!pages_.contains(tabNumber)) {
    auto kind = INSPECTION_TABS[tabNumber - 1].companion;
    // Kind none counts as false and so selects the hero's page.
    pages_[tabNumber] = kind ? &put<XiaofeiComparePanel>("companionPage", kind, record_->playerInfo->career) : &makeRolePage();
  }
  for (auto& [each, page] : pages_) page->enabled(each == tabNumber);
}

View& InfoQueryPanel::makeRolePage() {
  auto& player = record_->playerInfo;
  auto& page = put<View>("rolePage", "RoleCompareView");
  // Only players who inspect themselves get the action for worn goods; for anyone else it is null.
  auto* takeOff = isSelf(player->userId) ? GoodsInfoTester::goodsDisboard : nullptr;
  auto& doll = page.put<RoleDisplayView>(
      "doll",
      RoleDisplayView::Player{player, record_->equipList, record_->baoshiInfoList, record_->fashionInfo, record_->footPrintInfo, takeOff},
      "outPic/role_bg2.png");
  doll.hideName();
  doll.hideVip();
  setCaptions(page, {{"Label_84430", "RoleComparePanel.text1"},
                     {"Label_84430_Copy6", Word::guildColon},
                     {"Label_84430_Copy4", Word::careerColon},
                     {"Label_84430_Copy0", Word::partnerColon}});
  page.set("careerLabel", CareerType::getCareerName(player->career));
  page.set("clubLabel", player->uniteName);
  page.set("marryNameLable", player->marryName);
  page.set("oathNameLable", joinFirstTwo(record_->oathItem));
  auto attributes = attributeLines(*player);
  // Rows count from 1 to match the widget names: the first attribute goes to "proNameLabel1" and
  // "proLabel1".
  for (auto [row, attribute] : numbered(attributes)) {
    page.set(formatText("proNameLabel%s", row), attribute.name);
    page.set(formatText("proLabel%s", row), attribute.value);
  }
  page.onTap("compareBtn", compare_);
  page.onTap("addFriendBtn", [player] { MenuManager::addFriend(player); });
  // The window closes only if sendMessage() returns true; otherwise it stays open. The lambda
  // holds its own copy of `player`, since the local reference is gone by the time of the tap.
  page.onTap("chatBtn", [this, player] {
    if (MenuManager::sendMessage(player)) dispose();
  });
  return page;
}
