/*
 * Shows a card for each VIP boss whose time is known and lets the player enter its dungeon, for
 * gold while the boss is away. The panel asks for the times when it opens and rebuilds its cards
 * on each answer. In a card, spentGolds_ decides what a tap does: zero enters at once, while a
 * price needs enough gold and goes through a question.
 */
#include "features/bosses/world_boss_vip_panel.h"

#include "core/events/bosses.h"
#include "core/notice.h"
#include "core/texts.h"
#include "data/model/activities/activity_info.h"
#include "data/model/goods/purse.h"
#include "data/model/hero/self_player_info.h"
#include "data/model/system_date_info.h"
#include "data/static/copies/copy_template.h"
#include "data/static/copies/world_boss_template.h"
#include "engine/base/find.h"
#include "features/bosses/world_boss_vip_info.h"
#include "protocol/bosses.h"
#include "protocol/copies.h"
#include "ui/kit/cells/reward_cells.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/figures/standing_figure.h"
#include "ui/kit/rewards/claim.h"
#include "ui/kit/text/captions.h"
#include "ui/kit/windows/alert.h"

// The price depends on the time left at creation and is kept until showTime sets it to zero.
WorldBossVipItem::WorldBossVipItem(int copyId, int64_t secondsLeft)
    : View("worldBossVipItem"), copyId_(copyId), spentGolds_(vipBossPrice(secondsLeft)) {
  constexpr const char* BOSS_FIGURES[] = {"102013", "102007", "102003"};
  showArt("background", "outPic/vipBoss.png");
  // Needs consecutive dungeon ids: BOSSVIP1 picks figure 0, and an id beyond BOSSVIP1 + 2 would
  // read past the array.
  showFigure(at<Widget>("figurePlace"), BOSS_FIGURES[copyId - CopyId::BOSSVIP1]);
  setCaptions(
      *this,
      {{"fightCaption", "WorldBossVipItem.text4"}, {"timeCaption", "WorldBossVipItem.text5"}, {"startBtn", "WorldBossVipItem.text6"}});
  set("costCaption", texts("WorldBossVipItem.text6"), ":");
  onTap("startBtn", [this] { enterOrAskToPay(); });
  if (copyId != CopyId::BOSSVIP1)
    showDaily([this] {
      bool isDoubled = models::activityInfo->isDoubled(DoubleWelfare::vipBoss);
      show("doubleIcon", isDoubled);
      if (isDoubled) showArt("doubleIcon", "outPic/ui_doubleTip.png");
    });
  showMission();
  showTime(secondsLeft);
  if (secondsLeft > 0) countDown_.start(static_cast<double>(secondsLeft), [this](int seconds) { showTime(seconds); });
  else playEffectOn(at<Widget>("startBtn"), CLAIM_GLOW_EFFECT_ID);
}

void WorldBossVipItem::showMission() {
  auto* copy = allTemplates::copyTemplateList->getTemplate(copyId_);
  // The mission, and with it the fight value and the rewards, depends on the player's level. If
  // none is found, these and the name stay unset.
  auto* mission = copy ? copy->findMission(vipBossMissionNumber(selfInfo().level)) : nullptr;
  if (!mission) return;
  set("nameLabel", copy->name);
  set("fightLabel", mission->fight);
  showRewards(*this, "awardArea", Rewards(mission->getRewardItems()).glance(3), Align::Centre);
}

void WorldBossVipItem::showTime(int64_t secondsLeft) {
  // Runs before the labels are set, so that the cost shown is already 0; from then on a tap no
  // longer asks for gold.
  if (secondsLeft <= 0) {
    spentGolds_ = 0;
    showFrame("startBtn", "btn/ui_tabBtn1_3.png");
    set("startBtn", texts("WorldBossVipItem.text2"));
  }
  set("timeLabel", secondsLeft > 0 ? models::systemDateInfo->secondsToDateString(secondsLeft) : texts("WorldBossVipItem.text3"));
  set("costLabel", spentGolds_);
}

void WorldBossVipItem::enterOrAskToPay() {
  // Captures the id, not the card, so the call needs nothing from a card that update() may have
  // removed.
  auto enter = [copyId = copyId_] { SceneMessageSender::sendEnterCopy(copyId); };
  if (spentGolds_ == 0) return enter();
  if (!purse::has({PayType::GOLD, spentGolds_})) return notice().showTip(texts("WorldBossVipItem.text1"));
  Alert::ask(*this, {.text = texts("WorldBossVipItem.text7", spentGolds_), .noAlertKey = NoAlertUtils::WORLDBOSSVIP_UPDATE, .onOk = enter});
}

WorldBossVipPanel::WorldBossVipPanel() : BasePanel("worldBossVipPanel") {
  set("ruleLabel1", texts("WorldBossVipPanel.text1"));
  set("ruleLabel2", texts("WorldBossVipPanel.text2"));
  // No card is drawn here. The answer to the request below triggers update(), so the listener is
  // added first.
  models::worldBossVipInfo->addEventListener(GlobalEventType::playerInfo_worldBossVipTime, &WorldBossVipPanel::update, this);
  CommonMessageAdder::getWorldBossVipInfo();
}

void WorldBossVipPanel::update() {
  for (auto [number, copyId] : numbered(CopyId::BOSSVIP)) {
    std::string widgetName = formatText("card%s", number);
    // The old card goes first; a place whose time is unknown then stays empty.
    clearArea(at<Widget>(widgetName));
    if (auto secondsLeft = models::worldBossVipInfo->getSecondsLeft(copyId)) put<WorldBossVipItem>(widgetName, copyId, *secondsLeft);
  }
}
