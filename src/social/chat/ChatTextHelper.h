#pragma once

#include <vector>

namespace ChatTextHelper {

void RequestAdoptVexos(const std::vector<int>& vexoIds);

} // namespace ChatTextHelper
