/*
 * Installs the tutorial and registers its follow panel for the beginners' dungeons; the panels
 * keep working with this one Tutorial, passed by address.
 */
#include "features/tutorial/install.h"

#include "core/game.h"
#include "data/static/copies/copy_id.h"
#include "features/tutorial/copy_newly_follow_panel.h"
#include "features/tutorial/tutorial.h"
#include "hud/copies/copy_panels.h"

void installTutorial(Game& game) {
  auto& tutorial = game.install<Tutorial>();
  for (int copyId : CopyId::NEWLY) copyPanels().add<CopyNewlyFollowPanel>(copyId, &tutorial);
}
