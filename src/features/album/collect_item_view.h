#pragma once
// A costume or companion in a series of the album. One that the player lacks is covered, and a button leads to where it can be obtained.
#include "data/static/activities/tu_jian_template.h"
#include "protocol/companion_kind.h"
#include "ui/kit/view.h"

class CollectItemView : public View {
 public:
  CollectItemView();
  void setData(const TuJianTemplateInfo& series, int lookNumber, bool isCollected);

 private:
  void showCompanion(CompanionKind::Kind kind, int id);
  void showCostume(int64_t id);
  void openSource() const;

  int kind_ = 0;
};
