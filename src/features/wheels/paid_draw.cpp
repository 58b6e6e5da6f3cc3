#include "features/wheels/paid_draw.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/hero/self_player_info.h"
#include "ui/kit/windows/alert.h"

void askForDraw(Owner& owner, const PaidDraw& draw, std::function<void()> confirmed) {
  if (!draw.usedUp.empty()) return notice().tip(texts(draw.usedUp));
  if (selfInfo().moneyInfo.gold < draw.price) return notice().tip(texts(draw.tooDear));
  Alert::ask(owner, {.text = draw.question,
                     .noAlertKey = draw.noAlertKey,
                     .price = draw.risesDaily ? Price{} : Price{PayType::GOLD, draw.price},
                     .onOk = std::move(confirmed)});
}
