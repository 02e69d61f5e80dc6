#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/core/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class Layout;

/// The scale of effects within their fighters. InitVFX sets it for battles.
namespace VfxConstants {
inline float SkillScale = 54;
inline float BuffScale = 54;
} // namespace VfxConstants

/// The base of skill and buff effects: an object below a fighter, created from the layout for its id, on
/// which a clip is played. It stays there and is reused when the fighter plays the same effect again.
///
/// Effects are drawn for fighters on the right, and mirrored for those on the left. Marks in the names of an
/// effect's objects change that. "@scaleX" looks the same on both sides, but always mirrored, so texts in it
/// need a child with a scale of -1. Particles named "@flipX" have their sprites turned back on the left.
/// Nothing is mirrored vertically, so "@scaleY" turns objects upside down on the right, and "@flipY" the
/// sprites of particles on the left.
class VfxEffect : public Component {
public:
    /// Returns the layout for an address such as "SkillEffects2/beast_bite", or null.
    using Loader = std::function<std::shared_ptr<const Layout>(const std::string& address)>;

    std::shared_ptr<const Clip> clip;

    /// Returns `count` effects of this class and id below a fighter, and creates those that are missing.
    /// Returns fewer if the loader has no layout for them.
    template <class T>
    static std::vector<T*> Reserve(SceneObject& fighter, const std::string& id, std::size_t count);

protected:
    /// Activates the object and plays the clip. `start` is the share of the clip that is skipped.
    void PlayClip(float start, Callback<> onEnd);
    void OnLateFrame() override;

    bool isReserved = false; ///< returned by Reserve, but not played yet

private:
    struct Mark {
        Ref<SceneObject> object;
        bool scaleX;
        bool scaleY;
        bool flipX;
        bool flipY;
    };

    static SceneObject* Create(SceneObject& fighter, const std::string& address, float scale,
                               const Loader& loader);
    void FindMarks();

    Ref<ClipPlayer> player;
    std::vector<Mark> marks;
    int playCount = 0;
};

template <class T>
std::vector<T*> VfxEffect::Reserve(SceneObject& fighter, const std::string& id, std::size_t count) {
    std::vector<T*> reserved;
    for (T* effect : fighter.GetComponentsInChildren<T>(true)) {
        const bool isBusy = effect->isReserved || effect->GetObject()->IsActive();
        // If a fighter can play only one such effect at once, a busy one is restarted.
        const bool isFree = !T::multipleEffect || !isBusy;
        if (reserved.size() < count && isFree && effect->GetObject()->name == id) reserved.push_back(effect);
    }
    while (reserved.size() < count) {
        SceneObject* object = Create(fighter, T::Folder + id, T::GetScale(), T::asyncLoader);
        T* effect = object ? object->GetComponent<T>() : nullptr;
        if (!effect) break;
        object->name = id;
        object->SetActive(!T::multipleEffect);
        reserved.push_back(effect);
    }
    for (T* effect : reserved) effect->isReserved = true;
    return reserved;
}
