/*
 * Shows the hero's summary: power, guild, attributes, experience, title and the next step of the
 * awakening. The constructor sets what stays fixed, registers the listeners and draws the
 * awakening. The rest is filled by updateView, which the host calls each time it shows the page
 * and which also runs when the combat power changes. Title and awakening have listeners of their
 * own, so they can be redrawn without the rest.
 */
#include "features/character/role_property_view.h"

#include "core/events/goods.h"
#include "core/events/guide.h"
#include "core/events/player.h"
#include "core/modules.h"
#include "core/texts.h"
#include "core/words.h"
#include "data/model/goods/goods_info_list.h"
#include "data/model/hero/attribute_lines.h"
#include "data/model/hero/self_player_info.h"
#include "data/static/companions/look_template.h"
#include "data/static/goods/goods_template.h"
#include "data/static/hero/career_type.h"
#include "data/static/hero/experience_template.h"
#include "data/static/hero/title_template.h"
#include "data/static/hero/wake_up_template.h"
#include "engine/base/find.h"
#include "features/character/awakening.h"
#include "features/character/role_property_panel.h"
#include "protocol/hero.h"
#include "ui/kit/cells/base_grid.h"
#include "ui/kit/controls/help_button.h"
#include "ui/kit/controls/percent.h"
#include "ui/kit/prices/stock_label.h"
#include "ui/kit/text/captions.h"

RolePropertyView::RolePropertyView(RolePropertyPanel& host) : View("RolePropertyView"), wakeCell_(put<BaseGrid>("cell")) {
  using namespace GlobalEventType;
  constexpr float HELP_WIDTH = 400;
  setCaptions(*this, {{"clubCaption", Word::guildColon},
                      {"titleCaption", "RolePropertyView.text2"},
                      {"fightCaption", "RolePropertyView.text4"},
                      {"titleBtn", "RolePropertyView.text3"},
                      {"propertyBtn", "RolePropertyView.text5"},
                      {"awakenLabel", "RolePropertyView.text7"},
                      {"wakeBtn", "RolePropertyView.text8"}});
  // The range check keeps a career without artwork from being turned into a file name. The
  // background follows the base career, the icon the hero's present one.
  if (int career = baseCareer(); career >= CareerType::career1 && career <= CareerType::career6) {
    showArt("career_bg", formatText("outPic/careerBg%s.png", career));
    showArt("careerIcon", formatText("outPic/careerIcon%s.png", selfInfo().career));
  }
  onTap("propertyBtn", [&host] { host.showPropertyDetailsView(); });
  onTap("titleBtn", [&host] { host.showTitleView(); });
  onTap("strongBtn", [] { modules().open(scene_showFightUpPanel); });
  onHelpTap(*this, "tipsBtn", "10034", HELP_WIDTH);
  onTap("wakeBtn", Awakening::checkAndTakeStep);
  selfInfo().addEventListener(playerInfo_wakeUpStateUpdate, &RolePropertyView::updateWakeView, this);
  selfInfo().addEventListener(playerInfo_combat, &RolePropertyView::updateView, this);
  selfInfo().titleInfo.addEventListener(playerInfo_changeTitle, &RolePropertyView::updateTitle, this);
  // The bag is watched because the awakening part shows how many of the needed items the player
  // owns.
  models::goodsInfoList->addEventListener(playerInfo_goodsUpdate, &RolePropertyView::updateWakeView, this);
  // The state is requested only while steps remain. The view is drawn at once with what is known,
  // and playerInfo_wakeUpStateUpdate redraws it later.
  if (!isAwakened()) RoleMessageSender::sendGetWakeUpInfo();
  updateWakeView();
}

void RolePropertyView::updateView() {
  set("fightLabel", selfInfo().combat);
  set("clubNameLabel", selfInfo().uniteName.empty() ? texts(Word::none) : selfInfo().uniteName);
  auto lines = ownAttributeLines();
  for (auto [row, line] : numbered(lines)) {
    set(formatText("nameLabel%s", row), line.name, "：");
    set(formatText("valueLabel%s", row), line.value);
  }
  updateExp();
  updateTitle();
}

// At the top level, the bar keeps showing the experience between the two highest levels.
void RolePropertyView::updateExp() {
  auto& table = allTemplates::experienceTemplateList;
  int level = selfInfo().level;
  auto *currentRow = table->getTemplate(level), *nextRow = table->getTemplate(level + 1);
  // Experience is a running total, so the bar needs the total at which its level starts. With
  // totals of 1000 for this level and 1600 for the next, 1450 points give 450/600. At the top
  // there is no next row, so the start is taken from the level below: with 5000 there, 5800 points
  // and an exp of 800 in the current row, the bar shows 800/800.
  auto* startRow = nextRow ? currentRow : table->getTemplate(level - 1);
  int64_t current = 0, span = 0;
  if (startRow && currentRow) {
    // The maximum keeps the bar at 0 instead of going negative if the hero's total is below the
    // start of the level.
    current = std::max(selfInfo().exp, startRow->totalExp) - startRow->totalExp;
    span = nextRow ? nextRow->totalExp - currentRow->totalExp : currentRow->exp;
  }
  set("levelLabel", "Lv", level, "：");
  set("barLabel", current, "/", span);
  showPercent("levelProgressBar", percentOf(current, span));
}

void RolePropertyView::updateTitle() {
  // An id without a template, such as when no title is worn, shows the word for "none".
  auto* title = allTemplates::titleTemplateList->getTemplate(selfInfo().titleInfo.getCurrentTitleId());
  set("titleNameLabel", title ? title->name : texts(Word::none));
}

void RolePropertyView::updateWakeView() {
  // Exactly one of the two parts is visible. This runs again on every change of the bag or the
  // state, so it has to set both.
  show("wakeStep", !isAwakened());
  show("wakeDone", isAwakened());
  if (isAwakened()) showArt("wakeIcon", "outPic/wakeIcon.png");
  auto* step = Awakening::findNextStep();
  if (!step) return;
  // Uses the same first entry that Awakening checks, so the number shown and the check of the
  // button agree.
  auto price = entryAt(step->item, 0);
  int64_t owned = models::goodsInfoList->getGoodsCount(price.goodsTemplateId);
  wakeCell_.setGoodsTempInfo(allTemplates::goodsTemplateList->getTemplate(price.goodsTemplateId));
  set("stateLabel", step->name);
  showStock(*this, "countLabel", owned, price.count);
}
