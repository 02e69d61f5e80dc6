#pragma once

#include "engine/animation/Clip.h"
#include "engine/core/Component.h"

struct PlayingClip;

/// Plays clips on the objects at and below its own: effects, and whatever else moves by a file.
///
/// Whoever waits for an end hears of it, once, whether the clip came to its end, was replaced, stopped,
/// switched off or destroyed, or wasn't there at all. It is never told inside the call that brought it about,
/// so nobody is called back while busy.
class ClipPlayer : public Component {
public:
    struct NamedClip {
        std::string name;
        std::shared_ptr<const Clip> clip;
    };
    struct Options {
        int layer = 0;  ///< higher ones cover what lower ones do to the same attributes
        float fade = 0; ///< seconds in which things pass from where they are to where the clip has them
        bool loops = false;
        float start = 0; ///< the part that is left out, from 0 to 1, also by each turn of a loop
    };
    /// Told whether the clip was played to its end.
    using EndCallback = Callback<bool>;

    ClipPlayer();
    ~ClipPlayer() override;

    /// Plays on layer 0 when the player is switched on.
    std::shared_ptr<const Clip> clip;
    bool loops = false;

    float speed = 1;
    bool usesUnscaledTime = false;

    /// Gives a clip a name here, or a name another clip.
    void SetClip(const std::string& name, std::shared_ptr<const Clip> other);
    std::shared_ptr<const Clip> FindClip(std::string_view name) const;

    /// Takes the place of what the layer plays. Needs a clip and a player that is switched on.
    void Play(std::shared_ptr<const Clip> played, const Options& options, EndCallback onEnd = {});
    /// Plays the clip of that name on layer 0.
    void Trigger(const std::string& name);
    void Stop(int layer = 0);

    /// What a layer plays, or none. Its length is the clip's.
    std::shared_ptr<const Clip> GetCurrent(int layer = 0) const;
    /// How much of it has passed, from 0 to 1.
    float GetProgress(int layer = 0) const;
    /// Goes there at once. Events on the way aren't told.
    void SetProgress(float progress, int layer = 0);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;
    using Playing = std::shared_ptr<PlayingClip>;

    void Advance();
    void Step(PlayingClip& playing, float seconds);
    /// Tells the events up to this time; false when the clip was ended meanwhile.
    void RaiseEvents(PlayingClip& playing, double time);
    Playing Find(int layer) const;

    std::vector<NamedClip> clips;
    std::vector<Playing> layers;    ///< by number
    std::vector<Playing> advancing; ///< The same during a frame. Kept, so that none allocates.
};
