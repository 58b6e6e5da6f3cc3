/*
 * Opens the hero's album, visits four series, obtains a costume from the last one and checks that
 * the album then counts it.
 */
#include "tour/tour.h"

namespace tour {

static void openAlbum() {
  open("playerBtn");
  tap(named("container") / text("收藏"));
  WAIT_UNTIL(isVisible("totalFight") && readNumber("totalFight") > 0);
}

static void choose(const std::string& series) {
  tap(row("seriesList", text(series)) / "board");
  waitSeconds(1);  // until the figures are loaded
}

SCENARIO(album) {
  openAlbum();
  choose("初入仙途");
  screenshot("first_series", "CollectPanel");
  choose("神兵龙魂");
  screenshot("weapons");
  choose("流云至尊");
  screenshot("last_stages");
  choose("紫霞奇珍");
  screenshot("rarities");
  // The series adds no combat power yet; the costume obtained below is what brings its count to
  // 1/6.
  EXPECT_SOON_EQ(readNumber("seriesFight"), 0);
  tap("look1/goBtn");
  screenshot("costumes", "fashionViewPanel");
  tap("getBtn");
  waitFor("upBtn");

  openAlbum();
  choose("紫霞奇珍");
  waitUntilGone("look1/cover");
  waitFor(row("seriesList", text("紫霞奇珍")) / text("1/6"));
  tap("look2/goBtn");
  waitUntilGone("CollectPanel");
  screenshot("to_the_pet", text("白狐"));
}

}  // namespace tour
