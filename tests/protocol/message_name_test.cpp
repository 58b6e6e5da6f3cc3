/*
 * Checks that a known type gives its name and an unknown one its digits.
 */
#include <gtest/gtest.h>

#include "protocol/message_type.h"
#include "protocol/world.h"

TEST(MessageName, IsTheNumberIfTheTypeIsUnknown) {
  EXPECT_EQ(messageName(MessageType::MAP_ENTER), "MAP_ENTER");
  EXPECT_EQ(messageName(99999), "99999");
}
