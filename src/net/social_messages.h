#pragma once

void hearSocialMessages();
