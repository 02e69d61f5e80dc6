/*
 * Registers an entry's objects, texts, images and click handling for reflection; datasets isn't
 * among them.
 */
#include "ui/widgets/choices/UITuple.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

REFLECT(UITuple, DynamicScrollerCellView) {
    FIELDS(gameObjects, texts, images, onClick);
    METHODS(OnClick);
}
