/*
 * Holds the one registry of pages, created at first use.
 */
#include "hud/copies/copy_pages.h"

CopyPages& copyPages() {
  static CopyPages pages;
  return pages;
}
