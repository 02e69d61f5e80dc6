#pragma once

#include "engine/animation/ClipPlayer.h"
#include "engine/core/SceneObject.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

class Layout;

/// How large effects are in their fighters. InitVFX sets what a battle needs.
namespace VfxConstants {
inline float SkillScale = 54;
inline float BuffScale = 54;
} // namespace VfxConstants

/// What skill and buff effects have in common: an object below a fighter, made from the layout of its id, on
/// which a clip plays. It stays there and is taken again when the fighter plays the same once more.
///
/// Effects are drawn for fighters on the right; those on the left mirror them. Marks in the names of an
/// effect's objects keep what may not be mirrored: "@scaleX" faces the same way on both sides (it is mirrored
/// on both, so letters need a child with a scale of -1 in between), and particles named "@flipX" turn their
/// pictures back on the left. The same goes for Y.
class VfxEffect : public Component {
public:
    /// Gives the layout of an address such as "SkillEffects2/beast_bite", or none.
    using Loader = std::function<std::shared_ptr<const Layout>(const std::string& address)>;

    std::shared_ptr<const Clip> clip;

    /// So many effects of this class and id below a fighter, ready to be played. There may be fewer, when the
    /// loader hasn't got it.
    template <class T>
    static std::vector<T*> Reserve(SceneObject& fighter, const std::string& id, std::size_t count);

protected:
    /// Switches the object on and plays the clip, leaving out this part of it.
    void PlayClip(float start, Callback<> onEnd);
    void OnLateFrame() override;

    bool isReserved = false; ///< to be played in a moment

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
