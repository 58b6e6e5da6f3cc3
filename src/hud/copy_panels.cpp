/*
 * Finds the panel entry of a copy; only positive ids fall back to ANY_COPY.
 */
#include "hud/copy_panels.h"

CopyPanels& copyPanels() {
  static CopyPanels panels;
  return panels;
}

const CopyPanels::Entry* CopyPanels::find(int copyId) const {
  auto found = panels_.find(copyId);
  if (found == panels_.end() && copyId > 0) found = panels_.find(ANY_COPY);
  return found == panels_.end() ? nullptr : &found->second;
}
