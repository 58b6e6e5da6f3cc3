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
  void listEvents();
  Ref<Widget> buildRow(size_t place);
  size_t nextEvent() const;  // the event that is selected at first
  void selectType(int type);
  void selectItem(size_t place);
  void showGuildWar(int type);
  void showApplicants();
  void join();
  void apply(const MatterTemplateInfo& event);

  int64_t timeOfDay_ = 0;
  std::vector<const MatterTemplateInfo*> events_;
  size_t over_ = 0;  // how many events have ended
  std::optional<size_t> selected_;
  bool askedForApplicants_ = false, applied_ = false;
  RowsById rows_;
};
