#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"
#include "store/StoreAction.h"

#include <functional>
#include <string>
#include <vector>

class ListNotice;

/// A row of goods in the shop. If it's empty, it says whether it's loading, has no goods, or failed to load.
class Shelf : public Component {
public:
    using CreateRequests = std::function<std::vector<ActionPtr>()>;

    /// Sends the requests, and then calls `fillGoods`, which has to show the goods and call SetFilled. If
    /// Read is called again meanwhile, only the last call takes effect.
    void Read(CreateRequests requests, Callback<> fillGoods);
    void SetFilled(bool hasGoods);

    /// Localization key of the text shown if there are no goods.
    std::string emptyText;

private:
    friend Reflection;

    Task<> SendRequests(int readNumber);
    void UpdateState();

    Ref<SceneObject> goods;
    Ref<SceneObject> noGoods; ///< shown instead of the goods; contains the next two
    Ref<SceneObject> waiting;
    Ref<ListNotice> notice;

    CreateRequests createRequests;
    Callback<> onRead;
    int latestRead = 0;
    bool isFilled = false;
    bool isReading = false;
    std::string errorText;
};
