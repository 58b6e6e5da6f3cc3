#include <gtest/gtest.h>

#include <algorithm>

#include "protocol/message_list.h"

ADD_MESSAGE(WELL_WISH, 29001);

TEST(MessageName, IsForTheLog) {
  EXPECT_EQ(messageName(MessageType::MAP_ENTER), "MAP_ENTER");
  EXPECT_EQ(messageName(99999), "99999");
}

TEST(MessageList, KnowsWhatIsAddedBesideARecord) {
  EXPECT_EQ(messageName(MessageType::WELL_WISH), "WELL_WISH");
  EXPECT_EQ(std::ranges::count(allMessageTypes(), MessageType::WELL_WISH), 1);
  EXPECT_DEATH(addMessageType(MessageType::MAP_ENTER, "TWICE"), "TWICE has the number of MAP_ENTER");
}
