#pragma once
// Opens the pop-ups for giving and receiving flowers and fireworks. While a received present is shown or waits to be shown, further
// presents of the same kind are not announced.
#include <functional>

#include "features/bonds/present_rank_panel.h"
#include "features/bonds/receive_present_panel.h"
#include "features/bonds/send_present_panel.h"

class Presents : public Owner {
 public:
  Presents();

 private:
  class Receipts : public Owner {
   public:
    Receipts();
    void add(const PresentKind& kind, const Gift& gift, std::function<void()> leftForChat);

   private:
    void showWaiting();
    void forget();
    std::function<void()> waiting_;  // shows a present as soon as a fight or a tutorial step is over
    PanelSlot<ReceivePresentPanel> shown_;
  };

  class Screens : public Owner {
   public:
    Screens(const PresentKind& kind, EventType<Gift> received, int message);

   private:
    void showSend(const std::optional<int64_t>& receiver) { receiver ? send_.reopen(kind_, receiver) : send_.open(kind_, receiver); }
    void receive(const Gift& gift) {
      receipts_.add(kind_, gift, [this] { send_.close(); });
    }
    void showRank() { rank_.open(kind_); }
    const PresentKind& kind_;
    Receipts receipts_;
    PanelSlot<PresentRankPanel> rank_;
    PanelSlot<SendPresentPanel> send_;
  };
  Screens flowers_, fireworks_;
};
