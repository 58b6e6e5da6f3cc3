#pragma once
// Opens the pop-ups for giving and receiving flowers and fireworks. While a received present is shown, further presents of the same kind
// are not announced. Those that arrive at a bad moment are announced later, one from each giver.
#include <functional>
#include <map>

#include "features/bonds/present_rank_panel.h"
#include "features/bonds/receive_present_panel.h"
#include "features/bonds/send_present_panel.h"

class Presents : public Owner {
 public:
  Presents();

 private:
  class ReceivedPresents : public Owner {
   public:
    ReceivedPresents();
    void add(const PresentKind& kind, const ReceivedPresent& present, std::function<void()> onChatOpened);

   private:
    void showWhenFree();
    void dropPending();
    std::map<int64_t, std::function<void()>> openPending_;  // by giver: each shows a present when a fight or a tutorial step is over
    PanelSlot<ReceivePresentPanel> panel_;
  };

  class Screens : public Owner {
   public:
    Screens(const PresentKind& kind, BusEvent<ReceivedPresent> receivedEvent, ServerMessage<ReceivedPresent> type);

   private:
    void showSendPanel(const std::optional<int64_t>& receiverId) {
      if (receiverId) send_.reopen(kind_, receiverId);
      else send_.open(kind_, receiverId);
    }
    void onReceived(const ReceivedPresent& present) {
      received_.add(kind_, present, [this] { send_.close(); });
    }
    void showRanking() { ranking_.open(kind_); }
    const PresentKind& kind_;
    ReceivedPresents received_;
    PanelSlot<PresentRankPanel> ranking_;
    PanelSlot<SendPresentPanel> send_;
  };
  Screens flowers_, fireworks_;
};
