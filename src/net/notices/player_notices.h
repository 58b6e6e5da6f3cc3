#pragma once

void hearPlayerNotices();  // what others have achieved: lines in the chat, captions and shows
