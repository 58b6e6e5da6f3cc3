#pragma once
// The page that lists the hero titles by kind: what each gives, how long it lasts, and which one is worn.

#include "data/static/hero/title_template.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/text/count_down_label.h"
#include "ui/kit/view.h"

class RolePropertyPanel;
class TabGroup;

class TitleListItemView : public View {
 public:
  explicit TitleListItemView(const TitleTemplateInfo& title);
  void updateInfo(const TitleTemplateInfo* selected);

 private:
  const TitleTemplateInfo& title_;
};

class TitleViewII : public View {
 public:
  explicit TitleViewII(RolePropertyPanel& host);

 private:
  Ref<Widget> makeRow(int64_t id);
  void setTabIndex(int tabNumber);
  void updateTabLabels();
  void updateTitleList();
  void select(const TitleTemplateInfo* title);
  void showTime();
  void requestWear(bool isWorn);

  TabGroup& tabs_;
  RowsById rows_;
  CountDownLabel timer_;
  TitleTemplateInfo::Type shownKind_{};
  const TitleTemplateInfo* selected_ = nullptr;
};
