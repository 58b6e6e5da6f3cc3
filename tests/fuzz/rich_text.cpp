// Parses broken texts of other players. Their links must do nothing but show something or make the hero walk.
#include "ui/kit/text/rich_text.h"

#include <gtest/gtest.h>

#include <set>

#include "tests/fuzz/fuzz.h"

static Fuzz words("words of other players",
                  {"[0xff0000]hi[-]#05 {7$20011$0$name$1$2$3$4}\n{5$3001$0$gift$1$1$1}{9$903$0$ $0}", "{3$1300$0${2$1640$0$x}$1}"},
                  [](std::string_view text) {
                    static const std::set<std::pair<int, int>> HARMLESS{{7, 2002}, {7, 2003}, {7, 20011}, {3, 1300}};
                    for (const RichPiece& piece : parseRichText(text, Links::FromPlayers)) {
                      EXPECT_NE(piece.kind, RichPiece::Icon);
                      if (piece.trigger) { EXPECT_TRUE(HARMLESS.contains({piece.trigger->type, piece.trigger->actionType})); }
                    }
                  });
