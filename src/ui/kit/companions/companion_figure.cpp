/*
 * Builds the appearance of a companion once, in the constructor: a character figure for pets and
 * riders, an effect for the other kinds. The row found for the id supplies showPath, which is a
 * picture for pets and a list of effect ids for the kinds with effects. An unknown id, or an
 * effect that could not be created, leaves the widget empty.
 */
#include "ui/kit/companions/companion_figure.h"

#include "core/global_manager.h"
#include "data/model/hero/character_info.h"
#include "data/static/companions/anima_info_list.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/companion_template.h"
#include "data/static/goods/color_type.h"
#include "data/static/hero/career_type.h"
#include "ui/kit/effects/effect_creator.h"
#include "ui/kit/figures/base_character.h"
#include "ui/kit/palette.h"

// The colour of a dragon soul. Every three stages share a colour; the first six have none.
Colour longhunColour(int stage) {
  // Stage 7 gives grade 2 and the first colour, and stage 19 gives grade 6 and the first one
  // again. From stage 28, which is grade 9, the last colour stays.
  int grade = (stage - 1) / 3;
  if (grade < 2) return {};
  const Colour colours[] = {ColorType::ITEMCOLOR2, ColorType::ITEMCOLOR3, ColorType::ITEMCOLOR4, ColorType::ITEMCOLOR5};
  return palette::readable(colours[grade < 9 ? (grade - 2) % 4 : 3], palette::ivory);
}

CompanionFigure::CompanionFigure(CompanionKind::Kind kind, int id, Career career) {
  constexpr float LARGE_SCALE = 1.5f, PET_Y = -70, MOUNT_Y = 30;
  auto* row = companionFacts(kind).figureRow(id);
  if (!row) return;
  auto effects = splitStringToInt(row->showPath, ",");
  if (kind == CompanionKind::pet) {
    auto look = make<CharacterInfo>(SourceStaticType::pet);
    look->picture = row->showPath;
    addFigure(look, PET_Y, row->showPath == row->picPath ? LARGE_SCALE : 1);  // a picture made for panels is large enough
  } else if (kind == CompanionKind::rider) {
    auto look = make<CharacterInfo>();
    look->showDefaultCloth = false;
    look->isHorse = true;
    look->setStyleBin(CharacterInfo::rider, id);
    look->defaultAnima = &AnimaInfoList::stand2;
    // The cast relies on figureRow() returning rider rows for this kind. A yoffset of 10 gives 30
    // + 8 = 38.
    addFigure(look, MOUNT_Y + 0.8f * static_cast<float>(static_cast<const RiderTemplateInfo*>(row)->yoffset), 1);
  } else if (kind == CompanionKind::god) addEffect(numberAt(effects, CareerType::getCareerNoSex(career) - 1), 1);
  else if (kind == CompanionKind::wing) addEffect(numberAt(effects, 0), 1);
  else addEffect(numberAt(effects, 0), LARGE_SCALE, kind == CompanionKind::longhun ? longhunColour(id) : Colour{});
}

void CompanionFigure::addFigure(const Ref<CharacterInfo>& look, float y, float scale) {
  auto figure = make<BaseCharacter>(look);
  figure->y(y);
  figure->scale(scale);
  add(*figure);
  figure->show(DirectType::bottom);
}

void CompanionFigure::addEffect(int64_t id, float scale, Colour colour) {
  auto effect = globalManager.effectCreator->create(static_cast<int>(id), Effect::AtEnd::Stay);
  if (!effect) return;
  // Multiplies the scale that the effect was created with instead of replacing it.
  effect->scale(effect->scale().x * scale);
  effect->tint(colour);
  add(*effect);
  effect->play();
}
