#pragma once
// The page on which the player exchanges up to two materials for a product. Recipes that are used up come last.
#include "data/static/goods/exchange_template.h"
#include "features/promotions/base_open_view.h"

class OpenView7 : public BaseOpenView {
 public:
  enum Recipes { ofNewServer, ofOperators };
  explicit OpenView7(Recipes which);
  void setScroll() override {}

 private:
  void updateView();
  void fill(View& row, size_t place) override;
  bool getIsAccept(size_t place) const override;

  Recipes which_;
  ExchangeTemplateList::Rows recipes_;
};
