#pragma once
// The Escape key closes the topmost window, tooltip or menu. It only does what a tap could do, so it closes nothing that lies under a
// question or a tutorial step.

class EscapeKey {
 public:
  EscapeKey();
  ~EscapeKey();
};
