/*
 * Shows what the guild skill gives and lets the player buy the next step. The model's xinfaLevel
 * counts single steps over all attributes together, and updateView derives the values, the level
 * of each attribute, the marked attribute and the end of the upgrades from it. An upgrade only
 * sends a request; the page is redrawn when the model's events arrive.
 */
#include "features/guild/league_xinfa_view.h"

#include "core/events/guild.h"
#include "core/paths.h"
#include "data/model/goods/purse.h"
#include "data/model/people/league_info.h"
#include "data/static/goods/goods_type.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/league_template.h"
#include "data/static/world/effect_template.h"
#include "engine/base/find.h"
#include "protocol/guild.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/prices/stock_label.h"
#include "ui/kit/text/captions.h"

namespace {
bool isSkillAtTopLevel() { return models::leagueInfo->xinfaLevel >= XinfaTemplateInfo::MAX_LEVEL; }
}  // namespace

LeagueXinfaView::LeagueXinfaView() : View("LeagueXinfaView"), upgradeRow_(allTemplates::xinfaTemplateList->stepRow()) {
  showArt("bgImg", "outPic/ui_luague_bg.png");
  setCaptions(
      *this, {{"descriptLabel", "LeagueXinfaView.text3"}, {"noteLabel", "LeagueXinfaView.text4"}, {"upgradeBtn", "LeagueXinfaView.text5"}});
  show("gainMarker", false);
  // The other methods use upgradeRow_ without a null check, so the button and the events are
  // connected only after this line.
  if (!upgradeRow_) return;
  // Zero steps are used here to learn which properties there are and in what order. The values
  // start at 0 and the icons grey until the first update.
  auto gains = upgradeRow_->gainsAfter(0);
  for (auto [number, gain] : numbered(gains)) {
    std::string icon = formatText("skillIcon%s", number);
    set(formatText("attrCaption%s", number), PropertyType::getNameByType(gain.propertyId), "：");
    set(formatText("valueLabel%s", number), 0);
    showPicture(icon, paths::getDisplayItemPath(std::to_string(number), GoodsIconPathType::SKILL_ICON));
    showGrey(icon, true);
  }
  onTap("upgradeBtn", [this] { upgrade(); });
  models::leagueInfo->addEventListener(GlobalEventType::league_xinfaInfo, &LeagueXinfaView::updateView, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeagueXinfaView::showCost, this);
  CommonMessageAdder::xinfaInfo();
  // The price comes from the template, so it can be shown before the server answers.
  showCost();
}

void LeagueXinfaView::updateView() {
  int steps = models::leagueInfo->xinfaLevel;
  auto gains = upgradeRow_->gainsAfter(steps);
  for (auto [number, gain] : numbered(gains)) {
    // The names of the children count attributes from 1, levelOf from 0.
    int level = XinfaTemplateInfo::levelOf(number - 1, steps);
    set(formatText("valueLabel%s", number), gain.propertyValue);
    set(formatText("levelLabel%s", number), PropertyType::getNameByType(gain.propertyId), "Lv.", level);
    showGrey(formatText("skillIcon%s", number), level <= 0);
  }
  set("fightLabel", static_cast<int64_t>(combatPowerOf(gains)));
  // The effect marks a single icon, so the old one has to go before showNext starts another. At
  // the top level none follows.
  if (highlight_) highlight_->dispose();
  show("gainMarker", !isSkillAtTopLevel());
  show("noteLabel", isSkillAtTopLevel());
  showUsable("upgradeBtn", !isSkillAtTopLevel());
  // Upgrades go round the attributes in turn. With eight attributes, 0 steps mark number 1, 7
  // steps mark number 8, and 8 steps mark number 1 again.
  if (isSkillAtTopLevel()) showTopLevel();
  else showNext(steps % XinfaTemplateInfo::ATTRIBUTES + 1);
  showCost();
}

void LeagueXinfaView::showNext(int number) {
  set("gainLabel", propertyAt(upgradeRow_->baseAttrs, number - 1));
  // The marker takes over the height of the attribute's row, so it follows the layout.
  at<Widget>("gainMarker").y(at<Widget>(formatText("attrRow%s", number)).position().y);
  highlight_ = playEffectOn(at<Widget>(formatText("skillIcon%s", number)), EffectTemplateList::nextUpgrade);
}

void LeagueXinfaView::showTopLevel() {
  set("noteLabel", texts("LeagueXinfaView.text2"));
  showColour("noteLabel", palette::readable(palette::gold, palette::ink));
}

void LeagueXinfaView::showCost() {
  show("cost", !isSkillAtTopLevel());
  showStock(*this, "costLabel", models::leagueInfo->myGongxian, upgradeRow_->cost, palette::jade);
}

void LeagueXinfaView::upgrade() {
  if (purse::check({PayType::GONGXIAN, upgradeRow_->cost})) LeagueMessageSender::xinfaUpgrade();
}
