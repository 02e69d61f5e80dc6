#pragma once

/// The part of scenes that the frame runs.
struct SceneLoader {
    /// Goes on with the loads and changes the scene when one is due.
    static void Step();
    /// Ends all scenes, kept objects included.
    static void Clear();
};
