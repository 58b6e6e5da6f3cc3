#pragma once
// The album page: its series, the six costumes and companions of the selected series, and the attribute bonuses for collecting them.
#include <map>
#include <set>
#include <vector>

#include "data/static/activities/tu_jian_template.h"
#include "protocol/album.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/base_panel.h"

class CollectItemView;

class CollectPanel : public BasePanel {
 public:
  CollectPanel();
  void setData(const CollectInfo& collected);

 private:
  Ref<Widget> makeSeriesButton(int series);
  void updateSeriesButton(View& button, int series);
  void setIndex(int series);
  void updatePropertys(const TuJianTemplateInfo& series);
  double calculateFight(const TuJianTemplateInfo& series);

  std::map<int, std::set<int>> jiHuoList_;  // by series
  int selectedSeries_ = 0;
  std::vector<CollectItemView*> lookViews_;
  RowsById seriesButtons_;
};
