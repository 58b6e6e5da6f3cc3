#include "tour/tour.h"

namespace tour {

static void openSeries(const std::string& name) {
  open("playerBtn");
  tap(named("container") / text("收藏"));
  UNTIL(sees("totalFight") && number("totalFight") > 0);
  tap(row("seriesList", text(name)) / "board");
}

LEG(album) {
  openSeries("初入仙途");
  station("first_series", "CollectPanel");
  tap(row("seriesList", text("神兵龙魂")) / "board");
  station("weapons");
  tap(row("seriesList", text("紫霞奇珍")) / "board");
  station("rarities");
  EXPECT_EQ(number("seriesFight"), 0);
  tap("look1/goBtn");
  station("costumes", "fashionViewPanel");
  tap("getBtn");
  see("upBtn");

  openSeries("紫霞奇珍");
  gone("look1/cover");
  see(row("seriesList", text("紫霞奇珍")) / text("1/6"));
  tap("look2/goBtn");
  gone("CollectPanel");
  station("to_the_pet", text("白狐"));
}

}  // namespace tour
