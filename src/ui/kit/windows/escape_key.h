#pragma once
// The Escape key closes the topmost window, tooltip or menu. It only does what a touch could do, so it has no effect below a question or a
// tutorial step.

class EscapeKey {
 public:
  EscapeKey();
  ~EscapeKey();
};
