#include "hud/copies/copy_pages.h"

#include "ui/kit/windows/ui_panel_container.h"
#include "ui/panel_tab.h"

CopyPages& copyPages() {
  static CopyPages pages;
  return pages;
}

void openCopyPage(CopyPage::Page page) { openPage(PanelTab::dailyCopy, page); }
