/*
 * Asks the player to confirm a paid draw, after checking that a draw is left and that the gold
 * suffices. If either check fails, a tip replaces the question and onConfirmed is not called.
 */
#include "features/wheels/paid_draw.h"

#include "core/notice.h"
#include "core/texts.h"
#include "data/model/goods/purse.h"
#include "ui/kit/windows/alert.h"

void askForDraw(Owner& owner, const PaidDraw& draw, std::function<void()> onConfirmed) {
  if (!draw.noDrawLeftKey.empty()) return notice().showTip(texts(draw.noDrawLeftKey));
  if (!purse::has({PayType::GOLD, draw.price})) return notice().showTip(texts(draw.noGoldKey));
  Alert::ask(owner, {.text = draw.question,
                     .noAlertKey = draw.noAlertKey,
                     .price = draw.isPriceRising ? Price{} : Price{PayType::GOLD, draw.price},
                     .onOk = std::move(onConfirmed)});
}
