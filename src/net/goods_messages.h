#pragma once

void hearGoodsMessages();
