#pragma once
// Lists today's events, with the details of the selected one and a button to take part. Updated every full hour.
#include <optional>
#include <vector>

#include "data/static/activities/matter_template.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/base_panel.h"

class MatterPanel : public BasePanel {
 public:
  MatterPanel();

 private:
  void updateEvents();
  Ref<Widget> buildRow(int64_t index);
  int64_t findInitialEvent() const;
  void selectType(int type);
  void selectItem(int64_t index);
  void showGuildWar(int type);
  void updateApplicantCount();
  void joinEvent();
  void applyForGuildWar(const MatterTemplateInfo& event);

  int64_t timeOfDaySeconds_ = 0;
  std::vector<const MatterTemplateInfo*> events_;
  size_t endedCount_ = 0;
  std::optional<int64_t> selectedIndex_;
  bool hasRequestedApplicants_ = false, hasApplied_ = false;
  RowsById rows_;
};
