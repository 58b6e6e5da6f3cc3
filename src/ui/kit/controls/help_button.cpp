/*
 * Connects a button to a tooltip whose text is looked up by its id only when the button is tapped.
 */
#include "ui/kit/controls/help_button.h"

#include "core/global_manager.h"
#include "core/texts.h"
#include "ui/tips/tips_manager.h"

void onHelpTap(View& view, std::string_view button, std::string description, float width, Click click) {
  auto showHelp = [key = std::move(description), width] { globalManager.tipsManager->showString(descriptions(key), width); };
  view.onTap(button, showHelp, click);
}
