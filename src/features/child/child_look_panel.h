/*
 * Declares a base page and its two variants. The base keeps the looks, the selection and the
 * button actions. A variant says how a card is made and refreshed and which details appear, and
 * reads the shared state through the protected members.
 */
#pragma once
// The child companion's costumes or magic circles: what each one gives, and the buttons to activate, upgrade and wear it.
#include <optional>

#include "data/model/child/child_info.h"
#include "ui/kit/controls/rows_by_id.h"
#include "ui/kit/windows/base_panel.h"

// The base of the costume page and the magic circle page.
class ChildLookPanel : public BasePanel {
 protected:
  ChildLookPanel(std::string_view layout, ChildOutLookTemplateInfo::Type kind, Click click);
  void updateView();
  void select(int id);
  void showSuit(bool showsValuesWhileInactive);
  void showMaterial();
  void wear();

  // Runs on each update, after looks_ is filled and before the cards are shown. By default the
  // model's order stays.
  virtual void sortLooks() {}
  virtual Ref<Widget> makeCard(const OutLookInfo& look) = 0;
  // Receives cards that makeCard() of the same class has made, so an override may cast to its own
  // card type.
  virtual void refreshCard(Widget& card, const OutLookInfo& look, bool selected) = 0;
  virtual void showDetails(const OutLookInfo& look) = 0;

  std::vector<OutLookInfo> looks_;
  // A copy, not a pointer into looks_, so it outlives the replacement of that list. It is empty
  // when nothing is selected.
  std::optional<OutLookInfo> selectedLook_;

 private:
  Ref<Widget> buildCard(int64_t id);
  void showAttributeLines(std::string_view block, const ChildProperties& properties, const ChildProperties& nextProperties, bool isOwned,
                          bool isHighlighted);
  void activateOrUpgrade();
  void goToSource();

  ChildOutLookTemplateInfo::Type kind_;
  RowsById cards_;
};

class ChildFashionViewPanel : public ChildLookPanel {
 public:
  ChildFashionViewPanel();

 private:
  void sortLooks() override;
  Ref<Widget> makeCard(const OutLookInfo& look) override;
  void refreshCard(Widget& card, const OutLookInfo& look, bool selected) override;
  void showDetails(const OutLookInfo& look) override;
};

class ChildHuaXingPanel : public ChildLookPanel {
 public:
  ChildHuaXingPanel();

 private:
  Ref<Widget> makeCard(const OutLookInfo& look) override;
  void refreshCard(Widget& card, const OutLookInfo& look, bool selected) override;
  void showDetails(const OutLookInfo& look) override;
  void showPreview(const ChildOutLookTemplateInfo& row);
};
