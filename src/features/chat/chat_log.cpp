#include "features/chat/chat_log.h"

#include <algorithm>

#include "ui/kit/controls/scroll_bar.h"
#include "ui/kit/shared/chat_line.h"

constexpr int MOST_LINES = 200;

ChatLog::ChatLog(ListView& list, Fill fill) : list_(list), fill_(fill) {
  list_.margin(0);
  list_.push(*gap_);
  if (Node* around = list_.parent()) around->add(*make<ScrollBar>(list_));
}

void ChatLog::append(const ChatItemInfo& line) {
  while (!isLocked && list_.count() > MOST_LINES) drop(1);
  insert(list_.count(), line);
}

void ChatLog::prepend(const ChatItemInfo& line) {
  bool atEnd = list_.offset().y >= 0;
  insert(1, line);
  if (atEnd) list_.jump(0, 100);  // even if scrolling is locked, because a tab opens at its newest line
}

void ChatLog::clear() {
  while (list_.count() > 1) drop(list_.count() - 1);
}

void ChatLog::insert(int index, const ChatItemInfo& line) {
  auto label = chatLabel(line, list_.size().w);
  height_ += label->size().h;
  if (fill_ == FromBottom) gap_->size(0, std::max(list_.size().h - height_, 0.f));
  list_.insert(index, *label);
  if (!isLocked) list_.jump(0, 100);
}

void ChatLog::drop(int index) {
  Ref<Widget> label = list_.item(index);
  height_ -= label->size().h;
  list_.remove(index);
  label->dispose();
}
