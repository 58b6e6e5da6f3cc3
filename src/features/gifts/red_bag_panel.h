// Sends a red packet, a gift of gold, to everybody or to the guild.
#pragma once
#include "protocol/welfare.h"
#include "ui/kit/windows/pop_up.h"

class RedBagPanel : public PopUp {
 public:
  RedBagPanel();

 private:
  void setIndex(int packet);  // counted from 1
  void send(RedPacketRequest::Target target);

  int selectedPacket_ = 1;
};
