#pragma once

void hearActivityMessages();  // handles the server's messages about daily activities, achievements and timed events
