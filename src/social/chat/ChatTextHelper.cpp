#include "social/chat/ChatTextHelper.h"

#include "engine/core/Log.h"

// STAND-IN: the chat's helper writes the real one.
void ChatTextHelper::RequestAdoptVexos(const std::vector<int>& vexoIds) {
    Log::Info("Adopt {} Vexos", vexoIds.size());
}
