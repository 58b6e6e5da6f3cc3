#pragma once
// Opens the pop-ups of flowers and fireworks, one of each at a time.
#include <deque>

#include "features/bonds/present_rank_panel.h"
#include "features/bonds/receive_present_panel.h"
#include "features/bonds/send_present_panel.h"

class Presents : public Owner {
 public:
  Presents();

 private:
  class Screens : public Owner {
   public:
    Screens(const PresentKind& kind, EventType<Gift> received, int message);

   private:
    void showSend(const std::optional<int64_t>& receiver) { receiver ? send_.reopen(kind_, receiver) : send_.open(kind_, receiver); }
    void receive(const Gift& gift);
    void show(const Gift& gift) {
      receipt_.open(kind_, gift, [this] { send_.close(); });
    }
    void showNext();
    bool isBusy() const;
    void forget();
    void showRank() { rank_.open(kind_); }
    const PresentKind& kind_;
    PanelSlot<PresentRankPanel> rank_;
    PanelSlot<SendPresentPanel> send_;
    PanelSlot<ReceivePresentPanel> receipt_;
    std::deque<Gift> waiting_;  // to be shown
  };
  Screens flowers_, fireworks_;
};
