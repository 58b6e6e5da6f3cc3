#pragma once
// The pages inside some tabs of the tabbed window, and the tabs of the chat, for links and features that open them:
// openPage(PanelTab::league, GuildPage::bosses). They are numbered from the top. Other windows name theirs in hud/copies/copy_pages.h and
// data/static/activities/open_pages.h.

namespace DailyPage {  // PanelTab::activity
enum Page : int { growStronger = 1, dungeons, quests, contests, achievements };
}

namespace ForgePage {  // PanelTab::furnaceStrength
enum Page : int { strengthen = 1, gems, martialSoul, advance, refineChildGear, inlayStones, mergeStones };
}

namespace GuildPage {  // PanelTab::league
enum Page : int { info = 1, members, skill, bosses, shop, wareHouse, requests };
}

namespace WelfarePage {  // PanelTab::welfare
// loginGifts is never offered: SevenDaysPanel shows these gifts.
enum Page : int { sign = 1, monthCard, loginGifts, levelGifts, vipGifts, giftCode, experience, rankAwards, serverNotice };
}  // namespace WelfarePage

namespace ChatTab {
enum Tab : int { world = 1, nearby, guild, team, loudspeaker, system };
}
