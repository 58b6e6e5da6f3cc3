#pragma once
// Shows a standing figure, facing the player, in the widget `parent`. It replaces the former contents of the widget.
#include <string>

#include "core/career.h"
#include "data/model/hero/character_info.h"
#include "data/static/companions/anima_info_list.h"
#include "ui/kit/controls/place.h"
#include "ui/kit/figures/base_character.h"

inline void showFigure(Widget& parent, Ref<CharacterInfo> look) {
  clearArea(parent);
  auto figure = make<BaseCharacter>(std::move(look), BaseCharacter::Near);
  parent.add(*figure);
  figure->show(DirectType::bottom);
}

inline void showFigure(Widget& parent, std::string picture, std::string_view kind = SourceStaticType::monster) {
  auto look = make<CharacterInfo>(kind);
  look->picture = std::move(picture);
  showFigure(parent, look);
}

// A hero of the given career who wears a costume and nothing else.
inline Ref<CharacterInfo> costumeLook(Career career, int costume) {
  auto look = make<CharacterInfo>();
  look->showDefaultCloth = false;
  look->career = career;
  look->setStyleBin(CharacterInfo::fashion, costume);
  look->defaultAnima = &AnimaInfoList::stand1;
  return look;
}
