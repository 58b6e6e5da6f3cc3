/*
 * Keeps a list view whose row 0 is an empty spacer and whose lines start at row 1, tracking their
 * total height so that the spacer can shrink.
 */
#include "features/chat/chat_log.h"

#include <algorithm>

#include "ui/kit/controls/scroll_bar.h"
#include "ui/kit/text/chat_line.h"

constexpr int MAX_LINES = 200;

ChatLog::ChatLog(ListView& list, Alignment alignment) : list_(list), alignment_(alignment) {
  list_.margin(0);
  list_.push(*spacer_);
  if (Node* around = list_.parent()) around->add(*make<ScrollBar>(list_));
}

// The count includes the spacer: at 201 rows the oldest line goes first, so 200 lines remain
// afterwards.
void ChatLog::append(const ChatItemInfo& line) {
  while (!isLocked && list_.count() > MAX_LINES) removeLine(1);
  insert(list_.count(), line);
}

void ChatLog::prepend(const ChatItemInfo& line) {
  bool isAtEnd = list_.offset().y >= 0;
  insert(1, line);
  if (isAtEnd) list_.scrollToPercent(0, 100);  // even if scrolling is locked, because a tab opens at its newest line
}

void ChatLog::clear() {
  while (list_.count() > 1) removeLine(list_.count() - 1);
}

void ChatLog::insert(int index, const ChatItemInfo& line) {
  auto label = chatLabel(line, list_.size().w);
  linesHeight_ += label->size().h;
  // In a view 300 high, lines totalling 120 leave a spacer of 180.
  if (alignment_ == FromBottom) spacer_->size(0, std::max(list_.size().h - linesHeight_, 0.f));
  list_.insert(index, *label);
  if (!isLocked) list_.scrollToPercent(0, 100);
}

void ChatLog::removeLine(int index) {
  Ref<Widget> label = list_.item(index);
  linesHeight_ -= label->size().h;
  list_.remove(index);
  label->dispose();
}
