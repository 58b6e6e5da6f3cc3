#pragma once
// Shows rich text, wrapped at a width: colours, emoji, badges, and links that run an action when touched.
//
//   list.push(*make<RichLabel>(texts("LeaguePanel.text3", escapeMarkup(nick)), 380));
#include "data/static/goods/color_type.h"
#include "engine/scene/widget.h"
#include "ui/kit/text/rich_text.h"

class RichLabel : public Widget {
 public:
  static constexpr float LINE_HEIGHT = 30;

  explicit RichLabel(float width, Colour colour = ColorType::DEFAULT_COLOR, int fontSize = 18);
  RichLabel(std::string_view text, float width, Colour colour = ColorType::DEFAULT_COLOR) : RichLabel(width, colour) { setText(text); }

  void setText(std::string_view text, Links links = Links::All) { setPieces(parseRichText(text, links)); }
  // Replaces the text and fits the size of the label to it. All lines but the first are indented.
  void setPieces(const std::vector<RichPiece>& pieces, float indent = 0);
  std::string text() const override;  // the visible text, without markup

 private:
  void addText(const RichPiece& piece, const std::string& text, Point position, float touchHeight);
  float width_;
  Colour colour_;
  int fontSize_;
};
