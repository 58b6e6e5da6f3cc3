#pragma once

void hearCopyMessages();
