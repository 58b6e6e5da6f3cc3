#pragma once

void registerActivityMessages();  // handles the server's messages about daily activities, achievements and timed events
