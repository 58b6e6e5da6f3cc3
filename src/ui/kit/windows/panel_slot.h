#pragma once
// Holds one panel of a feature: creates it on first use, shows it in its place, and forgets it when it closes.
//
//   PanelSlot<SettingPanel> settings;                                 // a pop-up over the dimmed scene
//   PanelSlot<SkillPanel> skills{inTab(PanelTab::skill)};             // a page of the tabbed window
//   PanelSlot<NearPlayerPanel> nearby{onLayer(&ContainerManager::panelContainer, {0, 80})};
//
//   PanelSlot<BoxPanel> boxes{box_showPanel, inTab(PanelTab::box)};   // opens by itself on its event
//
//   settings.open();
//   map.open().setIndex(page);                                        // opens the panel if it is closed, then shows the page
//
// A screen keeps its own pop-ups in ScreenPanelSlots. These take the screen, and close together with it:
//
//   ScreenPanelSlot<RankPanel> ranking_{*this};
#include <functional>

#include "core/event.h"
#include "ui/kit/windows/ui_click_container.h"
#include "ui/panel_tab.h"

class BasePanel;
class ContainerManager;

// Places for panels. Each returned function shows a panel at its place, unless the panel is already visible.
std::function<void(PopUp&)> onStack(StackLook look = {});
std::function<void(BasePanel&)> inTab(PanelTab::Id tab);  // a page of the tabbed window, visible while its tab is selected
std::function<void(View&)> onLayer(Ref<Node> ContainerManager::* layer, Point at = {}, int z = 0);
std::function<void(View&)> inMiddleOf(Ref<Node> ContainerManager::* layer, int z = 0);

template <class Panel>
class PanelSlot : public Owner {
 public:
  explicit PanelSlot(std::function<void(Panel&)> showPanel = onStack()) : showPanel_(std::move(showPanel)) {}
  // Opens the panel on an event. If the event has data, each event creates a new panel with its data.
  template <class... Data>
  explicit PanelSlot(BusEvent<Data...> opens, std::function<void(Panel&)> showPanel = onStack()) : showPanel_(std::move(showPanel)) {
    bus().addEventListener(opens, &PanelSlot::show<Data...>, this);
  }
  PanelSlot(const PanelSlot&) = delete;  // a copy would not listen to the event
  PanelSlot& operator=(const PanelSlot&) = delete;

  // The arguments are passed to a new panel. A panel that is already open stays as it is.
  template <class... Args>
  Panel& open(Args&&... args) {
    Ref<Panel> panel = get();
    if (!panel) panel_ = panel = make<Panel>(std::forward<Args>(args)...);
    showPanel_(*panel);
    return *panel;
  }
  template <class... Args>
  Panel& reopen(Args&&... args) {  // always creates a new panel
    close();
    return open(std::forward<Args>(args)...);
  }
  void close() {
    if (Panel* panel = get()) panel->dispose();
  }

  Panel* get() const { return panel_.get(); }  // nullptr = closed
  Panel* operator->() const { return get(); }
  explicit operator bool() const { return get() != nullptr; }

 private:
  template <class... Data>
  void show(const Data&... data) {
    if constexpr (sizeof...(Data) > 0) close();
    open(data...);
  }
  std::function<void(Panel&)> showPanel_;
  WeakRef<Panel> panel_;
};

template <class Panel>
class ScreenPanelSlot : public PanelSlot<Panel> {
 public:
  explicit ScreenPanelSlot(View& screen, std::function<void(Panel&)> showPanel = onStack()) : PanelSlot<Panel>(std::move(showPanel)) {
    screen.onDispose(&ScreenPanelSlot::close, this);
  }
};
