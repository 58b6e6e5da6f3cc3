#include "features/inspection/info_query_panel.h"

#include "core/texts.h"
#include "data/model/companions/inspected_companions.h"
#include "data/model/hero/attribute_lines.h"
#include "data/static/hero/career_type.h"
#include "protocol/companion_kind.h"
#include "ui/kit/shared/role_display_view.h"
#include "ui/kit/shared/xiaofei_compare_panel.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/tab_group.h"
#include "ui/menus/friendship.h"

namespace {

struct InspectionTab {
  const char* caption;
  int page, companion;
};
constexpr InspectionTab INSPECTION_TABS[] = {{"common.btnlabel25", InspectPage::role, 0},
                                             {"common.btnlabel15", InspectPage::rider, CompanionKind::rider},
                                             {"common.btnlabel14", InspectPage::pet, CompanionKind::pet},
                                             {"common.btnlabel17", InspectPage::wing, CompanionKind::wing},
                                             {"common.btnlabel16", InspectPage::god, CompanionKind::god},
                                             {"common.btnlabel19", InspectPage::sprite, CompanionKind::sprite},
                                             {"common.btnlabel20", InspectPage::fazhen, CompanionKind::fazhen},
                                             {"common.btnlabel21", InspectPage::longhun, CompanionKind::longhun}};

bool hasSomethingToShow(const InspectionTab& tab) { return tab.companion == 0 || models::inspectedCompanions->of(tab.companion).stage > 0; }

std::string joinFirstTwo(const std::vector<std::string>& names) {
  if (names.empty()) return "";
  return names.size() == 1 ? names[0] : names[0] + "、" + names[1];
}

}  // namespace

InfoQueryPanel::InfoQueryPanel(Ref<PlayerInspection> record, int firstPage, std::function<void()> compare)
    : PopUp("InfoQueryPanel"), record_(std::move(record)), compare_(std::move(compare)) {
  constexpr int MIN_SHOWN_VIP_LEVEL = 2;
  auto& player = *record_->playerInfo;
  closeOnMapChange();
  set("nameLabel", player.nick, "  Lv.", player.level);
  set("vipLevelLabel", player.vipLevel);
  for (auto name : {"vipIcon", "vipLevelLabel"}) show(name, player.vipLevel >= MIN_SHOWN_VIP_LEVEL);

  std::vector<std::string> captions;
  int first = 1;
  for (auto& tab : INSPECTION_TABS) {
    captions.push_back(texts(tab.caption));
    if (tab.page == firstPage && hasSomethingToShow(tab)) first = static_cast<int>(captions.size());
  }
  auto& tabs = put<TabGroup>("tabs", TabGroup::Column);
  tabs.setData(captions, [this](int index) { setIndex(index); }, first);
  for (int index = 1; auto& tab : INSPECTION_TABS) tabs.setTabEnable(index++, hasSomethingToShow(tab));
}

void InfoQueryPanel::setIndex(int index) {
  if (!pages_.contains(index)) {
    int kind = INSPECTION_TABS[index - 1].companion;
    pages_[index] = kind ? &put<XiaofeiComparePanel>("companionPage", kind, record_->playerInfo->career) : &makeRolePage();
  }
  for (auto& [each, page] : pages_) page->enabled(each == index);
}

View& InfoQueryPanel::makeRolePage() {
  auto& player = record_->playerInfo;
  auto& page = put<View>("rolePage", "RoleCompareView");
  auto& doll = page.put<RoleDisplayView>(
      "doll", RoleDisplayView::Player{player, record_->equipList, record_->baoshiInfoList, record_->fashionInfo, record_->footPrintInfo},
      "outPic/role_bg2.png");
  doll.hideName();
  doll.hideVip();
  setCaptions(page, {{"Label_84430", "RoleComparePanel.text1"},
                     {"Label_84430_Copy6", "RoleComparePanel.text2"},
                     {"Label_84430_Copy4", "RoleComparePanel.text3"},
                     {"Label_84430_Copy0", "RoleComparePanel.text4"}});
  page.set("careerLabel", CareerType::getCareerName(player->career));
  auto orNone = [](const std::string& name) { return name.empty() ? texts("common.btnlabel75") : name; };
  page.set("clubLabel", orNone(player->uniteName));
  page.set("marryNameLable", orNone(player->marryName));
  page.set("oathNameLable", orNone(joinFirstTwo(record_->oathItem)));
  for (int row = 1; auto& line : attributeLines(*player)) {
    page.set(formatText("proNameLabel%s", row), line.name);
    page.set(formatText("proLabel%s", row++), line.value);
  }
  page.onTap("compareBtn", compare_);
  page.onTap("addFriendBtn", [player] { MenuManager::addFriend(player); });
  page.onTap("chatBtn", [this, player] {
    if (MenuManager::sendMessage(player)) dispose();
  });
  return page;
}
