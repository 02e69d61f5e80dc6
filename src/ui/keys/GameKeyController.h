#pragma once

#include "app/kit/SingletonComponent.h"

#include <map>
#include <vector>

class BaseUIView;
class GameKeyObserver;
enum class Key : std::uint8_t;

/// The keys that can press buttons.
enum class GameKeyType { Back, Confirm, Left, Right, Up, Down, Home, Refresh };
/// Whether a key acts while it is held, or when it is released.
enum class GameKeyPosition { Down, Up };

/// Lets players press buttons with the keyboard. A key presses the button in the front view that has a
/// GameKeyObserver for this key, or the one registered last if there are several. The key does nothing if
/// that button couldn't be tapped. Keys that an input field or a selected button has used are ignored, and so
/// are those that were pressed in another view.
class GameKeyController : public SingletonComponent<GameKeyController> {
public:
    void Register(GameKeyObserver& observer);
    void Deregister(GameKeyObserver& observer);

    /// Whether the view has a button for this key. The view itself must then ignore the key.
    bool HasObserver(const BaseUIView& view, GameKeyType type) const;

protected:
    void OnFrame() override;

private:
    using Observers = std::vector<Ref<GameKeyObserver>>;

    void Dispatch(GameKeyPosition position);
    bool WasPressedInFront(Key key) const;
    void OnKeyListener(GameKeyType type, GameKeyPosition position);
    GameKeyObserver* FindObserver(const BaseUIView& view, GameKeyType type) const;

    /// The observers of each view, in the order of their registration.
    std::map<const BaseUIView*, Observers> observers;
    std::map<Key, Ref<BaseUIView>> pressedIn;
    /// After a key has pressed a button, all keys are ignored for this many seconds.
    double secondsToIgnore = 0;
};
