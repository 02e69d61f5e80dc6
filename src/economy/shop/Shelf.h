#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "store/StoreAction.h"

#include <functional>
#include <string>
#include <vector>

class ListNotice;

/// Goods side by side. While there are none, it says why: they are on their way, nothing is sold, or they
/// couldn't be read.
class Shelf : public Component {
public:
    using CreateRequests = std::function<std::vector<ActionPtr>()>;

    /// Asks the server for the goods; `onRead` puts them there. When called again, the last one counts.
    void Read(CreateRequests requests, Callback<> fillGoods);
    void SetFilled(bool hasGoods);

    /// What an empty one says. A text's key.
    std::string emptyText;

private:
    friend Reflection;

    Task<> SendRequests(int readNumber);
    void UpdateState();

    Ref<SceneObject> goods;
    Ref<SceneObject> noGoods; ///< In their place, around the next two.
    Ref<SceneObject> waiting;
    Ref<ListNotice> notice;

    CreateRequests createRequests;
    Callback<> onRead;
    int latestRead = 0;
    bool isFilled = false;
    bool isReading = false;
    std::string errorText;
};
