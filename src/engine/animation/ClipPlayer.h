#pragma once

#include "engine/animation/Clip.h"
#include "engine/core/Component.h"

struct PlayingClip;

/// Plays clips, which animate the player's own object and those below it. Effects are the main use.
///
/// The callback for the end is called exactly once, whether the clip played to its end, was replaced,
/// stopped, deactivated or destroyed, or was missing. It is never called from within the call that
/// ended the clip.
class ClipPlayer : public Component {
public:
    struct NamedClip {
        std::string name;
        std::shared_ptr<const Clip> clip;
    };
    struct Options {
        int layer = 0;  ///< higher layers override what lower ones do to the same attributes
        float fade = 0; ///< seconds over which attributes change from their current values to the clip's
        bool loops = false;
        float start = 0; ///< fraction of the clip to skip at its start, from 0 to 1; every loop skips it
    };
    /// Called with true if the clip played to its end, otherwise with false.
    using EndCallback = Callback<bool>;

    ClipPlayer();
    ~ClipPlayer() override;

    /// Played on layer 0 when the player is enabled.
    std::shared_ptr<const Clip> clip;
    bool loops = false;

    float speed = 1;
    bool usesUnscaledTime = false;

    /// Registers a clip under this name, in place of any other.
    void SetClip(const std::string& name, std::shared_ptr<const Clip> other);
    std::shared_ptr<const Clip> FindClip(std::string_view name) const;

    /// Stops the clip on the layer `options.layer` and plays this one instead. If `played` is null or the
    /// player is inactive, nothing is played and `onEnd` is called with false.
    void Play(std::shared_ptr<const Clip> played, const Options& options, EndCallback onEnd = {});
    /// Plays the clip registered under this name on layer 0.
    void Trigger(const std::string& name);
    void Stop(int layer = 0);

    /// The clip that a layer is playing, or null.
    std::shared_ptr<const Clip> GetCurrent(int layer = 0) const;
    /// How much of that clip has passed, from 0 to 1.
    float GetProgress(int layer = 0) const;
    /// Jumps to this point without raising the events before it.
    void SetProgress(float progress, int layer = 0);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;
    using Playing = std::shared_ptr<PlayingClip>;

    void Advance();
    void Step(PlayingClip& playing, float seconds);
    /// Raises the events up to this time, until one of them ends the clip.
    void RaiseEvents(PlayingClip& playing, double time);
    Playing Find(int layer) const;

    std::vector<NamedClip> clips;
    std::vector<Playing> layers;    ///< sorted by layer
    std::vector<Playing> advancing; ///< copy of `layers` during a frame; kept to avoid allocations
};
