/*
 * Fills a layout with a companion's picture, name, stage and stars. showStage() looks up the row
 * of the stage and passes its data on to showFigure(), showName() and showStars(), which can also
 * be called singly. Each of them replaces only its own part of the stand.
 */
#include "ui/kit/companions/companion_stand.h"

#include "core/texts.h"
#include "core/words.h"
#include "data/static/companions/companion_facts.h"
#include "data/static/companions/companion_template.h"
#include "data/static/goods/color_type.h"
#include "engine/scene/label.h"
#include "ui/kit/companions/companion_figure.h"
#include "ui/kit/controls/place.h"

CompanionStand::CompanionStand(CompanionKind::Kind kind, Career career, std::string_view background)
    : View("companionStand"), kind_(kind), career_(career) {
  showArt("bg_image", background);
  // An empty name and hidden stars are the state until a stage is shown.
  showName("", 0);
  showStars({}, {});
}

void CompanionStand::showStage(int stage, FigureScreen screen) {
  auto* row = companionFacts(kind_).stageRow(stage);
  // A stage without a row still gets its figure and grade, but an empty name and the colour of
  // quality 0.
  int quality = row ? row->quality : 0;
  showFigure(stage, fixCharacter(screen, kind_, stage));
  showName(row ? row->name : "", quality, numeral(CompanionStage::grade(stage)) + texts(Word::stage));
  showStars(CompanionStage::star(stage), ColorType::getColorByQuality(quality));
}

void CompanionStand::showFigure(int id, Point fromMiddle) {
  // Removes the figure of an earlier call, so that two never stand in the panel together.
  clearArea(at<Widget>("show_panel"));
  put<CompanionFigure>("show_panel", kind_, id, career_).position(fromMiddle);
}

void CompanionStand::showName(std::string_view name, int quality, std::string_view grade) {
  set("nameLabel", name);
  showColour("nameLabel", palette::readable(ColorType::getColorByQuality(quality), palette::ivory));
  set("stage_label", grade);
}

void CompanionStand::showStars(std::optional<int> lit, Colour colour) {
  for (int star = 1; star <= 3; ++star) {
    auto& mark = at<Label>(formatText("level_label%s", star));
    mark.enabled(lit.has_value());
    // With lit = 2, stars 1 and 2 are filled and star 3 is hollow. A comparison with nullopt is
    // false, so hidden stars are hollow too.
    mark.text(star <= lit ? "★" : "☆");
    mark.tint(star <= lit ? palette::readable(colour, palette::ivory) : palette::stone);
  }
}
