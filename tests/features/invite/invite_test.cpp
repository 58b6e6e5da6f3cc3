/*
 * These tests check the invitation rewards and the entry of another player's code. The fixture
 * fills the reward table before it opens the panel, which builds its rows from it.
 */
#include "core/events/invite.h"

#include "data/static/people/invite_friends_template.h"
#include "engine/scene/edit_box.h"
#include "engine/scene/scroll.h"
#include "features/invite/install.h"
#include "protocol/invite.h"
#include "tests/support/fake_server.h"
#include "tests/support/game_data.h"
#include "tests/support/screen_test.h"

namespace {

struct InviteTest : ScreenTest {
  FakeServer server;
  InviteTest() : ScreenTest({installInvite}) {
    fill(*allTemplates::inviteFriendsTemplateList, {{1, 1, 5, {}}, {2, 1, 1, {}}, {3, 1, 3, {}}, {4, 1, 9, {}}});
    bus().dispatch(GlobalEventType::scene_showInviteFriendsPanel);
  }
};

TEST_F(InviteTest, ADigitForEachTierTellsWhetherItWasClaimedAndOnlyReachedTiersCanBe) {
  // Sorted by the invitations needed, the tiers are 1, 3, 5 and 9. The digits of 101 mark the
  // first and third as claimed, even though only 4 invitations are counted. The second is reached
  // and open, with id 3, and the fourth is out of reach.
  server.send(MessageType::INVITE_CODE_GET, {"ABCDEFGHIJ", 4, 101});
  std::string captions;
  for (int i = 0; i < 4; ++i) {
    auto& button = scene().at<ListView>("itemView").item(i)->at<Widget>("okBtn");
    captions += button.text() + " ";
    app().runFrames(1);
    finger.tap(button);
  }
  EXPECT_EQ(captions, "已领取 可领取 已领取 未达成 ");
  EXPECT_EQ(server.takeRequest(MessageType::INVITE_CODE_AWARD).value().awardId, 3);
  EXPECT_EQ(server.takeRequestCount(MessageType::INVITE_CODE_AWARD), 0);
}

TEST_F(InviteTest, OnlyACodeOfTenBytesIsSent) {
  tap("btn2");
  // "123456789好" has ten characters but twelve bytes in UTF-8, so it is refused. Only an accepted
  // code empties the box.
  for (std::string code : {"", "123456789", "123456789好", "1234567890"}) {
    scene().at<EditBox>("input").text(code);
    tap("codePanel/okBtn");
    bool good = code == "1234567890";
    EXPECT_EQ(server.takeRequestCount(MessageType::INVITE_CODE_USE), good) << code;
    EXPECT_EQ(text("input"), good ? "" : code);
  }
}

}  // namespace
