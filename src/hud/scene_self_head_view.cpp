/*
 * Draws the local player's own figures and keeps them in step with the models. The constructor
 * fills in the whole view through selfInfoUpdate and then subscribes, so that a later event
 * redraws just the part it concerns. The update methods take no values from the events but read
 * the models again, so repeated calls do no harm. The hit points also need a memory: the last
 * value shown is kept to tell a gain from a loss.
 */
#include "hud/scene_self_head_view.h"

#include "core/events/hud.h"
#include "core/events/player.h"
#include "core/events/recharge.h"
#include "core/events/scene.h"
#include "core/events/team.h"
#include "core/global_data.h"
#include "core/modules.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/people/team_data.h"
#include "data/static/hero/career_type.h"
#include "data/static/world/map_template.h"
#include "engine/app/app.h"
#include "engine/scene/label.h"
#include "ui/kit/effects/plus_number_effect.h"
#include "ui/kit/people/vip_icon_view.h"
#include "ui/kit/windows/container_manager.h"
#include "world/objects/scene_info.h"

namespace {
constexpr Point TARGET_POSITION{310, 0};
// The window height is added to y, so with a height of 640 the number appears at (145, 590).
constexpr Point HP_GAIN_OFFSET{145, -50};  // of the gained hit points from the screen's upper left corner
constexpr float VIP_BADGE_SCALE = 0.55f, TEXT_GAP = 6;

// Shows the first of these texts that fits into `width`, or the last one if none fits.
void showFittingText(Label& label, float width, std::initializer_list<std::string> versions) {
  for (auto& version : versions) {
    // The text must be set before measuring, because the size belongs to the current text. If no
    // version fits, the last one simply stays in the label.
    label.text(version);
    if (label.size().w <= width) return;
  }
}
}  // namespace

SceneSelfHeadView::SceneSelfHeadView() : View("headIcon"), vipIconView_(put<VipIconView>("vipBtn", VipIconView::Inviting)) {
  vipIconView_.scale(VIP_BADGE_SCALE);
  vipIconView_.touchable(false);
  onTap("click_btn", [this] { onPortraitTap(); });
  onTap("vipBtn", [] {
    if (globalData.isPay) modules().open(GlobalEventType::scene_showVipPanel);
    else notice().showTip(texts("PayPanel.text1"));
  });
  selfInfoUpdate();
  selfInfo().addEventListener(GlobalEventType::playerInfo_level, &SceneSelfHeadView::updateLevel, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_combat, &SceneSelfHeadView::updateCombat, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_vip, &SceneSelfHeadView::updateVip, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_changeNick, &SceneSelfHeadView::updateNick, this);
  selfInfo().addEventListener(GlobalEventType::playerInfo_property, &SceneSelfHeadView::updateHP, this);
  selfInfo().moneyInfo.addEventListener(GlobalEventType::playerInfo_money, &SceneSelfHeadView::updateMoney, this);
  sceneInfo().scenePlayerList.addEventListener(GlobalEventType::sceneInfo_selfInfo, &SceneSelfHeadView::setSelfComplete, this);
  models::teamData->addEventListener(GlobalEventType::team_changeLeader, &SceneSelfHeadView::teamLeaderChangeHandler, this);
  bus().addEventListener(GlobalEventType::playerInfo_selfInfo, &SceneSelfHeadView::selfInfoUpdate, this);
}

void SceneSelfHeadView::selfInfoUpdate() {
  showFrame("headIcon", CareerType::getHeadPath(selfInfo().career));
  // Refreshes the combat power as well, which is why that has no call of its own here.
  updateNick();
  currentHp_ = -1;  // another hero may have entered the game, whose hit points are not a gain
  updateHP();
  updateLevel();
  updateVip();
  updateMoney();
  teamLeaderChangeHandler();
}

void SceneSelfHeadView::setSelfComplete() {
  updateHP();
  // The figure is used without a check, so this may run only while the local player has one on the
  // map.
  auto& figure = *selfOnMap();
  // A change may be reported both by the figure and by the property event. The second call then
  // finds the stored value equal and shows no second number.
  figure.addEventListener(GlobalEventType::sceneInfo_hpUpdate, &SceneSelfHeadView::updateHP, this);
}

// In town a tap opens or closes the menu; elsewhere it switches between the skill bar and the menu.
void SceneSelfHeadView::onPortraitTap() {
  if (isInCopy()) return;
  // The event carries the wanted state, the opposite of the current flag. The flag itself is not
  // changed here.
  if (inTown()) bus().dispatch(GlobalEventType::scene_showMainMenuBtn, !globalData.isShowMainmenuBtn);
  else bus().dispatch(GlobalEventType::scene_showSkillBtn, !globalData.isShowSkillBtn);
}

void SceneSelfHeadView::updateHP() {
  int hp = selfInfo().currentHP, total = selfInfo().maxHP;
  // Both -1 and 0 are excluded, so neither the first update nor a revival counts as a gain. A rise
  // from 500 to 650 shows 150.
  if (currentHp_ > 0 && hp > currentHp_ && !layers().hasWindow())
    PlusNumberEffect::show(hp - currentHp_, {HP_GAIN_OFFSET.x, app().windowSize().h + HP_GAIN_OFFSET.y}, PlusNumberEffect::Text);
  // Stored even when a window suppressed the number, so that the gain is not shown late, added to
  // the next one.
  currentHp_ = hp;
  // The product is formed in 64 bits because 100 times a large value could overflow an int. The
  // division rounds down: 999 of 1000 gives 99. A total of 0 gives an empty bar instead of a
  // division by zero.
  showPercent("hpBar", total > 0 ? static_cast<float>(int64_t{100} * hp / total) : 0);
  set("hpLabel", hp, "/", total);
}

void SceneSelfHeadView::updateNick() {
  set("nameLabel", selfInfo().nick);
  // The width of the name decides how much room the combat power has, so this must follow the new
  // name.
  updateCombat();
}

void SceneSelfHeadView::updateLevel() { set("levelLabel", selfInfo().level); }

// Beside a long name, the combat power is shown without its caption or abbreviated.
void SceneSelfHeadView::updateCombat() {
  auto &name = at<Label>("nameLabel"), &power = at<Label>("fightLabel");
  auto number = std::to_string(selfInfo().combat);
  // The room reaches from the right end of the name to the x of the power label, less the gap.
  // With the name at 100, 80 wide, and the power at 300, 114 remain.
  showFittingText(power, power.x() - name.x() - name.size().w - TEXT_GAP,
                  {texts("SceneSelfHeadView.text1") + " " + number, number, amountText(selfInfo().combat)});
}

void SceneSelfHeadView::updateVip() { vipIconView_.setLevel(selfInfo().vipLevel); }

void SceneSelfHeadView::updateMoney() {
  auto& gold = at<Label>("goldLabel");
  auto& next = at<Widget>("copperIcon");
  int owned = std::max(0, selfInfo().moneyInfo.gold);
  // The icon's x is taken as its centre, so half its scaled width leads to its left edge. An icon
  // at 200, 40 wide at scale 0.5, starts at 190; with the label at 100, 87 remain.
  showFittingText(gold, next.x() - next.size().w * next.scale().x / 2 - gold.x() - TEXT_GAP / 2,
                  {std::to_string(owned), amountText(owned)});
  set("copperLabel", amountText(std::max(0, selfInfo().moneyInfo.bindGold)));
}

// The flag is red if the player leads the team, and green if somebody else does.
void SceneSelfHeadView::teamLeaderChangeHandler() {
  // Without a leader there is no team to mark, and the flag is hidden.
  show("leaderFlag", models::teamData->leaderId > 0);
  showFrame("leaderFlag", models::teamData->isLeader() ? "icon/copyRedIcon.png" : "icon/copyGreenIcon.png");
}

void SceneSelfHeadView::addTargetIcon(Node& target) {
  target.position(TARGET_POSITION);
  add(target);
}
