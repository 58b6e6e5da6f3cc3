/*
 * Puts a new game together by calling the installer of each part in a fixed order. The models, the
 * interface kit, the network, the world, the HUD and the guide come first, and the single features
 * build on them. GameScene calls this once for each Game it creates, and adds its own SDK and
 * resource handlers afterwards.
 */
#include "boot/install.h"

#include "boot/login/start_controller.h"
#include "core/events/modules.h"
#include "core/modules.h"
#include "data/models.h"
#include "engine/services/socket.h"
#include "features/album/install.h"
#include "features/arena/install.h"
#include "features/bag/install.h"
#include "features/bonds/install.h"
#include "features/bosses/install.h"
#include "features/boxes/install.h"
#include "features/calendar/install.h"
#include "features/character/install.h"
#include "features/chat/install.h"
#include "features/child/install.h"
#include "features/companions/install.h"
#include "features/copies/install.h"
#include "features/daily/install.h"
#include "features/event_copies/install.h"
#include "features/festival/install.h"
#include "features/forge/install.h"
#include "features/gifts/install.h"
#include "features/guard/install.h"
#include "features/guild/install.h"
#include "features/guild_war/install.h"
#include "features/home/install.h"
#include "features/inspection/install.h"
#include "features/invite/install.h"
#include "features/leaderboards/install.h"
#include "features/mail/install.h"
#include "features/outfits/install.h"
#include "features/promotions/install.h"
#include "features/realms/install.h"
#include "features/recharge/install.h"
#include "features/settings/install.h"
#include "features/shop/install.h"
#include "features/skills/install.h"
#include "features/support/install.h"
#include "features/towers/install.h"
#include "features/treasure_hunt/install.h"
#include "features/treasures/install.h"
#include "features/tutorial/install.h"
#include "features/veins/install.h"
#include "features/welfare/install.h"
#include "features/wheels/install.h"
#include "guide/install.h"
#include "hud/install.h"
#include "net/install.h"
#include "protocol/message_type.h"
#include "ui/install.h"
#include "world/install.h"

void installGame(Game& game, Scene& scene) {
  // Gives the socket the function that names message types, before installNet() sets up the
  // network part. The socket is reached through a global function and does not belong to `game`,
  // so this is set again at each restart.
  serverSocket().setTypeNames(messageName);
  // The models hold the data that the other parts work with, so they come before anything that
  // shows or changes it.
  installModels(game);
  // Apart from the game, the kit also gets the scene. It has to be there before the HUD and the
  // features, whose screens are built with it.
  installKit(game, scene);
  installNet(game);
  installWorld(game);
  installHud(game);
  installGuide(game);

  // The login screen is registered directly, because it belongs to the start-up code and has no
  // installer of its own. GameScene::openLogin() and BaseSdkHandler::logout() open startLib, so it
  // must be registered before either of them can run.
  modules().add<StartController>(ModuleType::startLib, &StartController::open);
  // From here on come the features, one call for each. A new feature needs both its include above
  // and a call in this list, or its installer never runs. A call that is moved must stay below the
  // parts it relies on, and none may go above the shared parts at the top.
  installCharacter(game);
  installSkills(game);
  installVeins(game);
  installOutfits(game);
  installInspection(game);
  installLeaderboards(game);
  installSupport(game);
  installChat(game);
  installCompanions(game);
  installInvite(game);
  installMail(game);
  installBonds(game);
  installGuild(game);
  installArena(game);
  installBoxes(game);
  installForge(game);
  installHome(game);
  installChild(game);
  installCopies(game);
  installTreasureHunt(game);
  installTowers(game);
  installGuard(game);
  installEventCopies(game);
  installCalendar(game);
  installGuildWar(game);
  installAlbum(game);
  installFestival(game);
  installDaily(game);
  installPromotions(game);
  installBosses(game);
  installRealms(game);
  installSettings(game);
  installRecharge(game);
  installWelfare(game);
  installWheels(game);
  installGifts(game);
  installTutorial(game);
  installTreasures(game);
  installBag(game);
  // When this returns, all modules named in the calls above have had their installer run, so
  // GameScene may go on to load the login scenery and open the login screen.
  installShop(game);
}
