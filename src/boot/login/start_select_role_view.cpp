/*
 * Lists the heroes in the controller's startInfo.roleList and shows the selected one as a figure.
 * The constructor prepares the screen without any heroes; setData() fills it and must run again
 * whenever roleList changes, because the items, selectedIndex_ and roleList are matched by
 * position. A tap on an item moves the selection, and the enter button passes the userId of the
 * selected hero to the controller.
 */
#include "boot/login/start_select_role_view.h"

#include "boot/login/career_figure.h"
#include "boot/login/petals.h"
#include "boot/login/start_controller.h"
#include "core/global_data.h"
#include "core/paths.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/scroll.h"

constexpr size_t MAX_ROLES = 4;  // an account with this many heroes cannot create another one

StartSelectRoleItem::StartSelectRoleItem(const StartInfo::Role& role, std::function<void()> chosen) : View("chooseRoleItem") {
  showFrame("headIcon", CareerType::getHeadPath(role.career));
  set("levelLabel", role.level, texts(Synonym::level));
  set("nameLabel", role.nickName);
  set("careerLabel", CareerType::getCareerName(role.career));
  setSelected(false);
  onTap("area", std::move(chosen));
}

void StartSelectRoleItem::setSelected(bool selected) { show("selectedBg", selected); }

StartSelectRoleView::StartSelectRoleView(StartController& controller)
    : View("chooseRoleView"), controller_(controller), character_(put<CareerFigure>("show_panel")) {
  makeFullScreen();
  scaleBackground("bg");
  showPicture("bg", paths::getPlatFromPath(globalData.sources, "login_roleBg.png"));
  scaleBackground("petals");
  put<Petals>("petals", content().size());
  set("creatBtn", texts("scene.startTips10"));
  onTap("creatBtn", [this] { controller_.showCreateRoleView(); });
  onTap("enterBtn", [this] { enter(); });
  onTap("backBtn", [this] { controller_.showLoginView(); });
}

// Can be called repeatedly: it drops the old items before it builds new ones, and the selection
// goes back to the first hero.
void StartSelectRoleView::setData() {
  const auto& roles = controller_.startInfo.roleList;
  auto& list = at<ListView>("roleList");
  for (auto* item : itemList_) item->dispose();
  itemList_.clear();
  list.removeAll();
  for (auto& role : roles) {
    // The index is read before push_back(), so it is the item's own position: 0 for the first
    // hero, 1 for the second.
    auto item = make<StartSelectRoleItem>(role, [this, index = itemList_.size()] { setSelected(index); });
    itemList_.push_back(item.get());
    list.push(*item);
  }
  show("creatBtn", roles.size() < MAX_ROLES);
  // enter() needs a hero at selectedIndex_, so its button is hidden while there are none.
  show("enterBtn", !roles.empty());
  // Without this, an empty list could leave the figure of an earlier hero on the screen.
  character_.setCareer(CareerType::careerNone);
  set("heroLabel", texts("StartSelectRoleView.text1"));
  if (!roles.empty()) setSelected(0);
}

void StartSelectRoleView::setSelected(size_t index) {
  selectedIndex_ = index;
  for (size_t i = 0; i < itemList_.size(); ++i) itemList_[i]->setSelected(i == index);
  const auto& role = controller_.startInfo.roleList[index];
  character_.setCareer(role.career);
  character_.showSkill();
  set("heroLabel", role.nickName);
}

void StartSelectRoleView::enter() { controller_.selectRole(controller_.startInfo.roleList[selectedIndex_].userId); }
