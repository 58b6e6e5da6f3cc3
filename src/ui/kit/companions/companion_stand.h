#pragma once
// Shows a companion in front of a background, with the companion's name, stars and combat power.
#include <optional>

#include "core/career.h"
#include "protocol/companion_kind.h"
#include "ui/kit/companions/figure_corrections.h"
#include "ui/kit/view.h"

class CompanionStand : public View {
 public:
  CompanionStand(CompanionKind::Kind kind, Career career, std::string_view background);  // `career` is that of the companion's owner

  void showStage(int stage, FigureScreen screen = FigureScreen::ownPage);
  void showFigure(int id, Point fromMiddle = {});
  void showName(std::string_view name, int quality, std::string_view grade = "");
  void showStars(std::optional<int> lit, Colour colour);  // number of lit stars; nullopt hides all three stars
  void showFight(int64_t fight) { set("fight_label", fight); }

 private:
  CompanionKind::Kind kind_;
  Career career_;
};
