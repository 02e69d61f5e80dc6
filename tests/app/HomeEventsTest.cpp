/*
 * Registers a listener before the home scene, inside it and just before it is loaded again, and
 * emits events in between. Only a registration made since the latest load of the home scene
 * receives them.
 */
#include "app/HomeEvents.h"

#include "config/SceneNames.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"

#include <gtest/gtest.h>

namespace {

struct Listener : Object {
    void OnPicked(const Any& payload) { sum += payload.Get<int>(); }
    int sum = 0;
};

TEST(HomeEvents, ListenersLastAsLongAsTheHomeScene) {
    for (const char* scene : {"Battle", SceneNames::Home}) Scenes::Add(scene, [] {});
    Listener listener;
    const auto listen = [&] {
        HomeEvents::AddListener(HomeEventId::OnMyVexosSelectVexo, &listener, &Listener::OnPicked);
    };
    const auto pick = [](int vexo) {
        HomeEvents::Emit(HomeEventId::OnMyVexosSelectVexo, vexo);
        Frame::Run(0.02);
    };
    Scenes::Start("Battle");
    listen();
    pick(1);

    Scenes::Load(SceneNames::Home);
    Frame::Run(0.02);
    pick(2);
    listen();
    pick(4);
    HomeEvents::RemoveListener(HomeEventId::OnMyVexosSelectVexo, {&listener, &Listener::OnPicked});
    pick(8);
    listen();

    Scenes::Load(SceneNames::Home);
    Frame::Run(0.02);
    pick(16);
    // The picks are powers of two, so the sum tells which of them arrived: 4 means only the third
    // of 1, 2, 4, 8 and 16.
    EXPECT_EQ(listener.sum, 4);
    Frame::Shutdown();
}

} // namespace
