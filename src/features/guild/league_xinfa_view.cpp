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

std::string attributeChild(const char* child, int attribute) { return child + std::to_string(attribute + 1); }
bool isSkillAtTopLevel() { return models::leagueInfo->xinfaLevel >= XinfaTemplateInfo::MAX_LEVEL; }
}  // namespace

LeagueXinfaView::LeagueXinfaView() : View("LeagueXinfaView"), upgradeRow_(allTemplates::xinfaTemplateList->stepRow()) {
  showPicture("bgImg", paths::getUISource("outPic/ui_luague_bg.png"));
  setCaptions(
      *this, {{"descriptLabel", "LeagueXinfaView.text3"}, {"noteLabel", "LeagueXinfaView.text4"}, {"upgradeBtn", "LeagueXinfaView.text5"}});
  show("gainMarker", false);
  if (!upgradeRow_) return;
  for (int attribute = 0; auto& gain : upgradeRow_->gainsAfter(0)) {
    set(attributeChild("attrCaption", attribute), PropertyType::getNameByType(gain.propertyId), "：");
    set(attributeChild("valueLabel", attribute), 0);
    showPicture(attributeChild("skillIcon", attribute),
                paths::getDisplayItemPath(std::to_string(attribute + 1), GoodsIconPathType::SKILL_ICON));
    at<Sprite>(attributeChild("skillIcon", attribute)).grey(true);
    ++attribute;
  }
  onTap("upgradeBtn", [this] { upgrade(); });
  models::leagueInfo->addEventListener(GlobalEventType::league_xinfaInfo, &LeagueXinfaView::updateView, this);
  models::leagueInfo->addEventListener(GlobalEventType::league_myInfo, &LeagueXinfaView::showCost, this);
  CommonMessageAdder::xinfaInfo();
  showCost();
}

void LeagueXinfaView::updateView() {
  int steps = models::leagueInfo->xinfaLevel;
  auto gains = upgradeRow_->gainsAfter(steps);
  for (int attribute = 0; auto& gain : gains) {
    int level = XinfaTemplateInfo::levelOf(attribute, steps);
    set(attributeChild("valueLabel", attribute), gain.propertyValue);
    set(attributeChild("levelLabel", attribute), PropertyType::getNameByType(gain.propertyId), "Lv.", level);
    at<Sprite>(attributeChild("skillIcon", attribute)).grey(level <= 0);
    ++attribute;
  }
  set("fightLabel", static_cast<int64_t>(combatPowerOf(gains)));
  if (highlight_) highlight_->dispose();
  show("gainMarker", !isSkillAtTopLevel());
  show("noteLabel", isSkillAtTopLevel());
  setUsable(at<Button>("upgradeBtn"), !isSkillAtTopLevel());
  if (isSkillAtTopLevel()) showTopLevel();
  else showNext(steps % XinfaTemplateInfo::ATTRIBUTES);
  showCost();
}

void LeagueXinfaView::showNext(int attribute) {
  set("gainLabel", propertyAt(upgradeRow_->baseAttrs, static_cast<size_t>(attribute)));
  at<Widget>("gainMarker").y(at<Widget>(attributeChild("attrRow", attribute)).position().y);
  highlight_ = playEffectOn(at<Widget>(attributeChild("skillIcon", attribute)), NEXT_ATTRIBUTE_EFFECT);
}

void LeagueXinfaView::showTopLevel() {
  set("noteLabel", texts("LeagueXinfaView.text2"));
  at<Widget>("noteLabel").tint(palette::readable(palette::gold, palette::ink));
}

void LeagueXinfaView::showCost() {
  int contribution = models::leagueInfo->myGongxian;
  show("cost", !isSkillAtTopLevel());
  set("costLabel", contribution, "/", upgradeRow_->cost);
  at<Widget>("costLabel").tint(upgradeRow_->cost > contribution ? palette::vermilion : palette::jade);
}

void LeagueXinfaView::upgrade() {
  if (purse::check({PayType::GONGXIAN, upgradeRow_->cost})) LeagueMessageSender::xinfaUpgrade();
}
