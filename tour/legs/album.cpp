/*
 * Visits the collection window twice. The first visit shows four series and follows a link to the
 * costumes, where one is obtained; the second checks that this uncovered a look and follows
 * another link to the pet.
 */
#include "tour/tour.h"

namespace tour {

static void openAlbum() {
  open("playerBtn");
  tap(named("container") / text("收藏"));
  // Seeing the label is not enough: its number must be above zero.
  UNTIL(sees("totalFight") && number("totalFight") > 0);
}

static void choose(const std::string& series) {
  tap(row("seriesList", text(series)) / "board");
  pass(1);  // until the figures are loaded
}

LEG(album) {
  openAlbum();
  choose("初入仙途");
  station("first_series", "CollectPanel");
  choose("神兵龙魂");
  station("weapons");
  choose("流云至尊");
  station("last_stages");
  choose("紫霞奇珍");
  station("rarities");
  EXPECT_EQ(number("seriesFight"), 0);
  tap("look1/goBtn");
  station("costumes", "fashionViewPanel");
  tap("getBtn");
  see("upBtn");

  openAlbum();
  choose("紫霞奇珍");
  gone("look1/cover");
  see(row("seriesList", text("紫霞奇珍")) / text("1/6"));
  tap("look2/goBtn");
  gone("CollectPanel");
  station("to_the_pet", text("白狐"));
}

}  // namespace tour
