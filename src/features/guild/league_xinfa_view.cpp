#include "features/guild/league_xinfa_view.h"

#include "core/events/league.h"
#include "core/paths.h"
#include "data/model/goods/purse.h"
#include "data/model/people/league_info.h"
#include "data/static/goods/goods_type.h"
#include "data/static/hero/property_type.h"
#include "data/static/people/league_template.h"
#include "protocol/league.h"
#include "ui/kit/controls/usable.h"
#include "ui/kit/effects/effect_on.h"
#include "ui/kit/text/captions.h"

namespace {
constexpr int NEXT_ATTRIBUTE_EFFECT = 75;

std::string ofAttribute(const char* child, int attribute) { return child + std::to_string(attribute + 1); }
bool atTopOfSkill() { return models::leagueInfo->xinfaLevel >= XinfaTemplateInfo::TOP_LEVEL; }
}  // namespace

LeagueXinfaView::LeagueXinfaView() : View("LeagueXinfaView"), step_(allTemplates::xinfaTemplateList->step()) {
  picture("bgImg", paths::getUISource("outPic/ui_luague_bg.png"));
  setCaptions(
      *this, {{"descriptLabel", "LeagueXinfaView.text3"}, {"noteLabel", "LeagueXinfaView.text4"}, {"upgradeBtn", "LeagueXinfaView.text5"}});
  show("gainMarker", false);
  if (!step_) return;
  for (int attribute = 0; auto& gain : step_->gainsAfter(0)) {
    set(ofAttribute("attrCaption", attribute), PropertyType::getNameByType(gain.propertyId), "：");
    set(ofAttribute("valueLabel", attribute), 0);
    picture(ofAttribute("skillIcon", attribute), paths::getDisplayItemPath(std::to_string(attribute + 1), GoodsIconPathType::SKILL_ICON));
    at<Sprite>(ofAttribute("skillIcon", attribute++)).grey(true);
  }
  onTap("upgradeBtn", [this] { upgrade(); });
  models::leagueInfo->addEventListener(GlobalEventType::league_xinfaInfo, &LeagueXinfaView::updateView, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeagueXinfaView::showCost, this);
  CommonMessageAdder::xinfaInfo();
  showCost();
}

void LeagueXinfaView::updateView() {
  int steps = models::leagueInfo->xinfaLevel;
  auto gains = step_->gainsAfter(steps);
  for (int attribute = 0; auto& gain : gains) {
    int level = XinfaTemplateInfo::levelOf(attribute, steps);
    set(ofAttribute("valueLabel", attribute), gain.propertyValue);
    set(ofAttribute("levelLabel", attribute), PropertyType::getNameByType(gain.propertyId), "Lv.", level);
    at<Sprite>(ofAttribute("skillIcon", attribute++)).grey(level <= 0);
  }
  set("fightLabel", static_cast<int64_t>(combatOf(gains)));
  if (highlight_) highlight_->dispose();
  show("gainMarker", !atTopOfSkill());
  show("noteLabel", atTopOfSkill());
  setUsable(at<Button>("upgradeBtn"), !atTopOfSkill());
  if (atTopOfSkill()) showTopLevel();
  else showNext(steps % XinfaTemplateInfo::ATTRIBUTES);
  showCost();
}

void LeagueXinfaView::showNext(int attribute) {
  set("gainLabel", propertyAt(step_->baseAttrs, static_cast<size_t>(attribute)));
  at<Widget>("gainMarker").y(at<Widget>(ofAttribute("attrRow", attribute)).position().y);
  highlight_ = playEffectOn(at<Widget>(ofAttribute("skillIcon", attribute)), NEXT_ATTRIBUTE_EFFECT);
}

void LeagueXinfaView::showTopLevel() {
  set("noteLabel", texts("LeagueXinfaView.text2"));
  at<Widget>("noteLabel").tint(palette::readable(palette::gold, palette::ink));
}

void LeagueXinfaView::showCost() {
  int has = models::leagueInfo->myGongxian;
  show("cost", !atTopOfSkill());
  set("costLabel", has, "/", step_->cost);
  at<Widget>("costLabel").tint(step_->cost > has ? palette::vermilion : palette::jade);
}

void LeagueXinfaView::upgrade() {
  if (purse::check({PayType::GONGXIAN, step_->cost})) LeagueMessageSender::xinfaUpgrade();
}
