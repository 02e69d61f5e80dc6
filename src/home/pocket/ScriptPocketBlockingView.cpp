/*
 * Closing this view, however it was closed, makes ScriptPocket handle the closing of its page.
 */
#include "home/pocket/ScriptPocketBlockingView.h"

#include "engine/core/Reflect.h"
#include "home/pocket/ScriptPocket.h"

REFLECT(ScriptPocketBlockingView, BaseUIView) {}

void ScriptPocketBlockingView::OnHided() {
    ScriptPocket::Instance()->OnContainerClosed();
}
