#pragma once
// Lists of gifts that are claimed one by one.
#include "data/model/activities/open_info.h"
#include "data/static/activities/open_pages.h"
#include "features/promotions/base_open_view.h"

// The gifts of one page of the new-server activities, sorted by condition.
class GiftListView : public BaseOpenView {
 protected:
  GiftListView(std::string_view rowLayout, int showType);
  bool getIsAccept(size_t index) const override;
  void showRepeatedClaim(View& row, size_t index) const;

  OpenInfo::Rows infoList_;
};

class OpenView1 : public GiftListView {  // for buying gold
 public:
  OpenView1() : GiftListView("openView1Item", OpenPageType::recharge) { showRows(infoList_.size()); }

 private:
  void fillRow(View& row, size_t index) override;
};

class OpenView5 : public GiftListView {  // for spending gold
 public:
  OpenView5() : GiftListView("openView5Item", OpenPageType::spending) { showRows(infoList_.size()); }

 private:
  void fillRow(View& row, size_t index) override;
};

class OpenView2 : public GiftListView {  // for the stages of a companion
 public:
  explicit OpenView2(const CompanionPages& pages) : GiftListView("openView1Item", pages.stages), kind_(pages.kind) {
    showRows(infoList_.size());
  }

 private:
  void fillRow(View& row, size_t index) override;
  bool getIsAccept(size_t index) const override;
  CompanionKind::Kind kind_;
};

class OpenView9 : public GiftListView {  // for buying gold on a day on which enough players buy some
 public:
  OpenView9();
  void updateItem() override;

 private:
  void getNumberUpdateHandler();
  void fillRow(View& row, size_t index) override;
  bool hasScrolled_ = false;
};
