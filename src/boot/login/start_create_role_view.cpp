/*
 * Lets the player choose one of six careers by button or swipe, and type a name or draw a random
 * one. Each choice goes through setCareer(), which updates the texts, gives the old career to one
 * figure and the new one to the other, and starts the slide that tick() carries out. create()
 * checks the name here before the controller sends it. A refusal ends in refuseName(), whether it
 * comes from this check or from the server.
 */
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
#include "engine/base/chance.h"
#include "engine/base/find.h"
#include "engine/scene/edit_box.h"

namespace {
constexpr int CAREER_COUNT = 6, SLIDE_TICKS = 30;
constexpr float SLIDE_POINTS_PER_TICK = 9, MIN_SWIPE_DISTANCE = 50;

// Size and opacity follow the same value, so a presence of 0.5 gives half the size and an opacity
// of 127.
void placeFigure(Node& figure, float x, float presence) {  // presence 1 = in front, 0 = invisible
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
  makeFullScreen();
  scaleBackground("bg");
  showPicture("bg", paths::getCreateRolePlatFromPath("login_creatRoleBg.png"));
  scaleBackground("petals");
  put<Petals>("petals", content().size());
  for (int career = 1; career <= CAREER_COUNT; ++career) {
    std::string button = "career" + std::to_string(career) + "btn";
    showFrame(button, CareerType::getHeadPath(career));
    onTap(button, [this, career] { setCareer(Career{career}); });
  }
  at<Widget>("swipeArea").onTouch([this](const Touch& touch) {
    if (touch.phase == Phase::Ended || touch.phase == Phase::Cancelled) swipe(touch.now.x - touch.start.x);
  });
  auto& name = at<EditBox>("nickLabel");
  name.onBegan([this, &name] {
    // Selects a random name, so that typing replaces it at once. A name of the player's own is
    // left as it is.
    if (name.text() == randomName_) name.select();
  });
  name.onReturn([this] { create(); });
  onTap("randomBtn", [this] { setRandomName(); });
  onTap("createBtn", [this] { create(); });
  onTap("backBtn", [this] { controller_.showSelectRoleView(); });
  // currentCareer_ is still 0 here, so setCareer() shows the first figure without a slide.
  setCareer(static_cast<Career>(chance::integer(1, CAREER_COUNT)));
}

void StartCreateRoleView::setCareer(Career career) {
  if (career == currentCareer_) return;
  Career old = std::exchange(currentCareer_, career);
  // A random name that was not edited is drawn again to suit the new career. currentCareer_ must
  // have changed before, because setRandomName() takes the sex from it.
  if (at<Widget>("nickLabel").text() == randomName_) setRandomName();
  at<Widget>("selectedIcon").position(at<Widget>("career" + std::to_string(career) + "btn").position());
  set("careerInfoLabel", CareerType::getCareerText(career, CareerType::titleLine));
  set("weaponLabel", CareerType::getCareerText(career, CareerType::weaponLine));
  set("infoLabel", CareerType::getCareerText(career, CareerType::storyLine));
  set("skillLabel", CareerType::getCareerText(career, CareerType::skillsLine));
  character2_.setCareer(old);
  character1_.setCareer(career);
  character1_.showSkill();
  // The careers form a ring, and only a step to the next one slides to the left: from 2 to 3, or
  // from 6 to 1. Other changes, such as 2 to 5, slide to the right.
  if (old) startSlide(career == old % CAREER_COUNT + 1);
}

void StartCreateRoleView::startSlide(bool toTheLeft) {
  speed_ = toTheLeft ? -SLIDE_POINTS_PER_TICK : SLIDE_POINTS_PER_TICK;
  count_ = 0;
  ticks().addTick(&StartCreateRoleView::tick, this);
  // The first step runs at once. Otherwise the figures would show their new careers in the old
  // places until the next tick.
  tick();
}

void StartCreateRoleView::tick() {
  ++count_;
  // To the left the distance is -9 * 30 = -270. At tick 15 the new figure is at 135 and the old
  // one at -135, both half visible. At tick 30 they are at 0 and -270, and the old one is
  // invisible.
  float progress = static_cast<float>(count_) / SLIDE_TICKS, distance = speed_ * SLIDE_TICKS;
  placeFigure(character1_, distance * (progress - 1), progress);
  placeFigure(character2_, distance * progress, 1 - progress);
  if (count_ == SLIDE_TICKS) ticks().removeTick(&StartCreateRoleView::tick, this);
}

void StartCreateRoleView::swipe(float distance) {
  if (std::abs(distance) <= MIN_SWIPE_DISTANCE) return;
  sounds::playSound(sounds::BTN);
  // A swipe to the right selects the previous career, so the figures follow the finger. The ring
  // closes at both ends: 1 goes to 6, and 6 goes to 1.
  if (distance > 0) setCareer(Career{currentCareer_ == 1 ? CAREER_COUNT : currentCareer_ - 1});
  else setCareer(Career{currentCareer_ % CAREER_COUNT + 1});
}

void StartCreateRoleView::setRandomName() {
  std::string name = names_.getRandomName(CareerType::getSexByCareer(currentCareer_));
  // Without a list of names the input box keeps its text.
  if (name.empty()) return;
  at<EditBox>("nickLabel").blur();  // also ends a composition in an input method
  // Must equal the text in the box, because setCareer() and the input box recognise an unedited
  // random name by this comparison.
  randomName_ = name;
  set("nickLabel", name);
}

void StartCreateRoleView::create() {
  std::string name = at<Widget>("nickLabel").text();
  if (auto errorKey = models::wordFiltersInfo->findNameErrorKey(name); !errorKey.empty()) return refuseName(texts(errorKey));
  controller_.createRole(currentCareer_, name);
}

void StartCreateRoleView::refuseName(std::string_view reason) {
  notice().showTip(reason);
  at<EditBox>("nickLabel").focus();
  at<EditBox>("nickLabel").select();
}
