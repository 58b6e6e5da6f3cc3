#pragma once
// The pages inside some tabs of the tabbed window, for links and features that open them:
// openPage(GuildPage::bosses). They are numbered from the top. A window has room for seven pages, the one for welfare has room for eight.
#include "data/static/activities/open_pages.h"
#include "ui/panel_tab.h"

namespace DailyPage {  // PanelTab::activity
enum Page : int { growStronger = 1, dungeons, quests, contests, achievements };
}

namespace CopyPage {  // PanelTab::dailyCopy
enum Page : int { defaultPage = 0, expedition = 1, demons, purgatory, material, guard, mineSweeper, spiritRealm };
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

// A tab of the tabbed window, or a page inside it.
struct WindowPage {
  PanelTab::Id tab;
  int page = 0;  // 0 = the tab's default page
  constexpr WindowPage(PanelTab::Id id) : tab(id) {}
  constexpr WindowPage(DailyPage::Page number) : WindowPage(PanelTab::activity, number) {}
  constexpr WindowPage(CopyPage::Page number) : WindowPage(PanelTab::dailyCopy, number) {}
  constexpr WindowPage(ForgePage::Page number) : WindowPage(PanelTab::furnaceStrength, number) {}
  constexpr WindowPage(GuildPage::Page number) : WindowPage(PanelTab::league, number) {}
  constexpr WindowPage(WelfarePage::Page number) : WindowPage(PanelTab::welfare, number) {}
  constexpr WindowPage(OpenPageType::Type showType) : WindowPage(PanelTab::open, showType) {}
  static constexpr WindowPage ofMergedServers(int kind) { return {PanelTab::combinedActive, kind}; }  // CombinedActiveRecord::Kind
  static constexpr WindowPage ofSeason(int kind) { return {PanelTab::operateActive, kind}; }          // OperateActiveTemplateInfo::Kind

 private:
  constexpr WindowPage(PanelTab::Id id, int number) : tab(id), page(number) {}
};
