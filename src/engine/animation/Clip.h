#pragma once

#include "engine/animation/Ease.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// What the objects of a layout do over time, such as an effect's. It is written like the layout to which it
/// belongs, in a file beside it ("effects/slash.clip" and "effects/slash.xml"):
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
/// A key's attributes are those that the object has in its layout; `enabled` is its first component's.
/// Numbers, pairs and colours pass to the next key that has them, evenly or by an Ease; all others change at
/// once.
///
/// An event calls the operation of that name on the components of the player's own object, or on those of the
/// `object` that it names. One that nobody has only marks a time.
struct Clip {
    struct Key {
        float time = 0;
        std::string value;
        Ease ease = Ease::Linear; ///< on the way to the next key
    };
    /// One attribute of one object.
    struct Track {
        std::string object; ///< its path below the player's object; empty for that itself
        std::string field;
        std::vector<Key> keys; ///< by time, at least one
    };
    struct Event {
        float time = 0;
        std::string object;
        std::string operation;
        std::string argument; ///< a text, or a number
    };

    std::string name;
    float length = 0;
    std::vector<Track> tracks;
    std::vector<Event> events; ///< by time

    /// The packaged clip of a path such as "effects/slash", read once. None, with the reason logged, when it
    /// is missing or faulty.
    static std::shared_ptr<const Clip> Get(const std::string& path);

    /// None, with the reason logged under the name, when the text makes no sense.
    static std::shared_ptr<const Clip> Read(std::string_view text, const std::string& name);
};
