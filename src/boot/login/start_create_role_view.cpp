#include "boot/login/start_create_role_view.h"

#include "boot/login/career_figure.h"
#include "boot/login/petals.h"
#include "boot/login/start_controller.h"
#include "core/notice.h"
#include "core/paths.h"
#include "core/sounds.h"
#include "core/texts.h"
#include "core/ticks.h"
#include "data/model/people/word_filters_info.h"
#include "data/static/hero/career_type.h"
#include "engine/scene/edit_box.h"

namespace {
constexpr int CAREERS = 6, SLIDE_TICKS = 30;
constexpr float SLIDE_SPEED = 9, SWIPE = 50;

void stand(Node& figure, float x, float presence) {  // presence 1 = in front, 0 = invisible
  figure.x(x);
  figure.scale(presence);
  figure.opacity(static_cast<int>(presence * 255));
}
}  // namespace

StartCreateRoleView::StartCreateRoleView(StartController& controller)
    : View("creatRoleView"),
      controller_(controller),
      character2_(put<CareerFigure>("show_panel")),
      character1_(put<CareerFigure>("show_panel")) {
  coverWindow();
  fillWindow("bg");
  picture("bg", paths::getCreateRolePlatFromPath("login_creatRoleBg.png"));
  fillWindow("petals");
  put<Petals>("petals", content().size());
  for (int career = 1; career <= CAREERS; ++career) {
    std::string button = "career" + std::to_string(career) + "btn";
    frame(button, CareerType::getHeadPath(career));
    onTap(button, [this, career] { setCareer(career); });
  }
  at<Widget>("swipeArea").onTouch([this](const Touch& touch) {
    if (touch.phase == Phase::Ended || touch.phase == Phase::Cancelled) swipe(touch.now.x - touch.start.x);
  });
  auto& name = at<EditBox>("nickLabel");
  name.onBegan([this, &name] {
    if (name.text() == randomName_) name.select();
  });
  name.onReturn([this] { create(); });
  onTap("randomBtn", [this] { setRandomName(); });
  onTap("createBtn", [this] { create(); });
  onTap("backBtn", [this] { controller_.showSelectRoleView(); });
  setCareer(static_cast<int>(chance::whole(1, CAREERS)));
}

void StartCreateRoleView::setCareer(int career) {
  if (career == currentCareer_) return;
  int old = std::exchange(currentCareer_, career);
  if (at<Widget>("nickLabel").text() == randomName_) setRandomName();
  at<Widget>("selectedIcon").position(at<Widget>("career" + std::to_string(career) + "btn").position());
  int first = career * 4;
  for (const char* label : {"careerInfoLabel", "weaponLabel", "infoLabel", "skillLabel"})
    set(label, texts("StartCreateRoleView.text" + std::to_string(first++)));
  character2_.setCareer(old);
  character1_.setCareer(career);
  character1_.showSkill();
  if (old) slide(career == old % CAREERS + 1);
}

void StartCreateRoleView::slide(bool toTheLeft) {
  speed_ = toTheLeft ? -SLIDE_SPEED : SLIDE_SPEED;
  count_ = 0;
  ticks().addTick(&StartCreateRoleView::tick, this);
  tick();
}

void StartCreateRoleView::tick() {
  float done = static_cast<float>(++count_) / SLIDE_TICKS, way = speed_ * SLIDE_TICKS;
  stand(character1_, way * (done - 1), done);
  stand(character2_, way * done, 1 - done);
  if (count_ == SLIDE_TICKS) ticks().removeTick(&StartCreateRoleView::tick, this);
}

void StartCreateRoleView::swipe(float distance) {
  if (std::abs(distance) <= SWIPE) return;
  sounds::playSound(sounds::BTN);
  if (distance > 0) setCareer(currentCareer_ == 1 ? CAREERS : currentCareer_ - 1);
  else setCareer(currentCareer_ % CAREERS + 1);
}

void StartCreateRoleView::setRandomName() {
  std::string name = names_.getRandomName(CareerType::getSexByCareer(currentCareer_));
  if (name.empty()) return;
  at<EditBox>("nickLabel").blur();  // also ends a composition in an input method
  set("nickLabel", randomName_ = name);
}

void StartCreateRoleView::create() {
  std::string name = at<Widget>("nickLabel").text();
  if (auto why = models::wordFiltersInfo->objectionTo(name); !why.empty()) return refuseName(texts(why));
  controller_.createRole(currentCareer_, name);
}

void StartCreateRoleView::refuseName(std::string_view why) {
  notice().tip(why);
  at<EditBox>("nickLabel").focus();
  at<EditBox>("nickLabel").select();
}
