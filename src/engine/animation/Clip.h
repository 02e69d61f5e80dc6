#pragma once

#include "engine/animation/Ease.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A keyframe animation of the objects in a layout, for example of an effect. Clips are written like layouts,
/// in a file beside the layout's ("effects/slash.clip" and "effects/slash.xml"):
///
///     <clip length="0.8">
///       <object path="@defender/slash">
///         <key at="0.2" active="true" scale="0.4,0.4" color="#FFF0" ease="OutBack"/>
///         <key at="0.35" scale="1.2,1.2" color="#FFF"/>
///         <key at="0.5" active="false"/>
///       </object>
///       <event at="0.3" call="OnHit" with="defense/hit-by-normal"/>
///     </clip>
///
/// A key can have the same attributes as the object in its layout; `enabled` belongs to the object's first
/// component apart from its transform. Numbers, pairs and colours change gradually until the next key that
/// has them, linearly or along an Ease. Everything else changes at once.
///
/// An event calls the operation that `call` names on the components of the ClipPlayer's own object, or of
/// the object that the event's `object` attribute names. If no component has the operation, the event
/// only marks a time.
struct Clip {
    struct Key {
        float time = 0;
        std::string value;
        Ease ease = Ease::Linear; ///< shapes the change to the next key
    };
    /// The keys for one attribute of one object.
    struct Track {
        std::string object; ///< path below the player's object; empty for that object itself
        std::string field;
        std::vector<Key> keys; ///< sorted by time; at least one
    };
    struct Event {
        float time = 0;
        std::string object;
        std::string operation;
        std::string argument; ///< a string or a number
    };

    std::string name;
    float length = 0;
    std::vector<Track> tracks;
    std::vector<Event> events; ///< sorted by time

    /// Returns the packaged clip with a path such as "effects/slash". Each clip is read only once. If it is
    /// missing or invalid, logs the reason and returns null.
    static std::shared_ptr<const Clip> Get(const std::string& path);

    /// Reads a clip from XML. If it is invalid, logs the reason together with `name` and returns null.
    static std::shared_ptr<const Clip> Read(std::string_view text, const std::string& name);
};
