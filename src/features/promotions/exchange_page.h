#pragma once
// The page on which the player exchanges up to two materials for a product. Recipes that are used up come last.
#include "data/static/goods/exchange_template.h"
#include "features/promotions/base_open_view.h"

class OpenView7 : public BaseOpenView {
 public:
  enum RecipeSource { ofNewServer, ofOperators };
  explicit OpenView7(RecipeSource source);
  void setScroll() override {}

 private:
  void updateView();
  void fillRow(View& row, size_t index) override;
  bool getIsAccept(size_t index) const override;

  RecipeSource source_;
  ExchangeTemplateList::Rows recipes_;
};
