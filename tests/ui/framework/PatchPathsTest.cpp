/*
 * Checks the path syntax by counting the objects that a path finds in a small tree, and which
 * paths throw.
 */
#include "ui/framework/PatchPaths.h"

#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"

#include <gtest/gtest.h>

/// The objects are Shop(Panel(Item(label), Item, Icon), Panel(Item(label)), Note).
TEST(PatchPathsTest, FindsObjectsByPath) {
    Scenes::Add("Empty", [] {});
    Scenes::Start("Empty");
    SceneObject& shop = *SceneObject::Create("Shop");
    SceneObject* first = SceneObject::Create("Panel", &shop);
    SceneObject::Create("label", SceneObject::Create("Item", first));
    // Inactive objects are found as well: this one is the third match of "Panel/Item".
    SceneObject::Create("Item", first)->SetActive(false);
    SceneObject::Create("Icon", first);
    SceneObject::Create("label", SceneObject::Create("Item", SceneObject::Create("Panel", &shop)));
    SceneObject::Create("Note", &shop);

    struct Case {
        const char* path;
        std::size_t count;
    };
    // `#` picks one match, counted from 0. "Panel#x" acts like "Panel#0" and finds 2 items, while
    // "Panel#-1" doesn't narrow the search and finds 3. `%` stands for any text, so "Panel/I%"
    // matches three items and the icon. The regex is applied to the whole path from "Shop".
    const Case cases[] = {{"", 1},
                          {"Panel", 2},
                          {"Panel/Item", 3},
                          {"Panel#0/Item#1", 1},
                          {"Panel#x/Item", 2},
                          {"Panel#-1/Item", 3},
                          {"%%", 3},
                          {"Pan%", 2},
                          {"%te", 1},
                          {"Panel/I%", 4},
                          {"/Shop/Panel", 2},
                          {"!Shop/Note", 1},
                          {"!Nobody", 0},
                          {"regex-^Shop/Panel/I.*n$", 1},
                          {"Nobody/Item#7", 0}};
    for (const Case& one : cases)
        EXPECT_EQ(PatchPaths::FindChildAtPath(shop, one.path).size(), one.count) << one.path;
    // There are two panels, so index 2 is out of range. In "Nobody/Item#7" nothing matches before
    // the index, and the result is just empty.
    EXPECT_THROW(PatchPaths::FindChildAtPath(shop, "Panel#2"), std::out_of_range);
    EXPECT_THROW(PatchPaths::FindChildAtPath(shop, "regex-("), std::invalid_argument);
    Frame::Shutdown();
}
