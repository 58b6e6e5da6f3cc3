#pragma once
// The child's looks of one kind, its costumes or its circles: what each gives, and the way to own, raise and wear it.
#include <optional>

#include "data/model/child/child_info.h"
#include "ui/kit/windows/base_panel.h"

class ChildLookPanel : public BasePanel {
 public:
  explicit ChildLookPanel(int kind);  // of ChildOutLookTemplateInfo

 private:
  bool costumes() const;
  void updateView();
  void select(int id);
  void showPreview();
  void showValues();
  void showStep();
  void takeStep();
  void wear();
  void goToSource();
  void goToOwnLooks();

  int kind_;
  std::vector<OutLookInfo> looks_;
  std::optional<OutLookInfo> look_;
};
