#pragma once
// Escape closes the topmost window, tip or menu. It does only what a finger could: nothing under a question or a lesson of the tutorial.

class EscapeKey {
 public:
  EscapeKey();
  ~EscapeKey();
};
