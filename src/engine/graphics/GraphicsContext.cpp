/*
 * Numbers the contexts from 1 upwards, so that a number stored during one window no longer matches
 * after End or another Begin.
 */
#include "engine/graphics/GraphicsContext.h"

#include <GLES3/gl3.h>

namespace GraphicsContext {

namespace {

int count = 0;
int current = 0;

} // namespace

int Current() {
    return current;
}

std::string Processor() {
    const GLubyte* name = current ? glGetString(GL_RENDERER) : nullptr;
    return name ? reinterpret_cast<const char*>(name) : "";
}

void Begin() {
    ++count;
    current = count;
}
void End() {
    current = 0;
}

} // namespace GraphicsContext
