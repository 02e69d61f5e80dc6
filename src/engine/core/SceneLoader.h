#pragma once

/// The part of Scenes that only the frame calls.
struct SceneLoader {
    /// Continues to load the next scene, and activates it once it is ready.
    static void Step();
    /// Destroys all scenes, including the kept objects.
    static void Clear();
};
