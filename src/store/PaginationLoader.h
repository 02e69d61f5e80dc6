#pragma once

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/kit/SingletonComponent.h"
#include "engine/data/JsonRecord.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"

#include <memory>
#include <string>
#include <utility>

/// Fetches a list that the server gives out in pages, one page after another, until there are no more. The
/// reducers collect them in one slice, whose value `Data` is also what a page reads as: a PagedResponse.
///
///     class GearsLoader : public PaginationLoader<GearsLoader, GearsData> {
///         std::string GetSliceName() const override { return GearReducer::Name(); }
///         ActionPtr FluxAction(int offset, int limit) override {
///             return StoreActions::Gear_GetList(offset, limit);
///         }
///     };
///     GearsLoader::Instance()->Fetch({this, &GearView::OnLoaded});
template <class T, class Data>
class PaginationLoader : public SingletonComponent<T> {
public:
    using DataPtr = std::shared_ptr<const Data>;
    using Listener = Callback<const DataPtr&>;

    /// `onPage` gets every page, and `onComplete` in the end the whole slice, or what there is of it after an
    /// error. While another fetch runs, both get at once what has been loaded so far.
    void Fetch(Listener onComplete = {}, Listener onPage = {});
    /// For what the player hasn't asked for: nothing is said when it fails, unless somebody joins it.
    void FetchQuietly();
    bool IsFetching() const { return isFetching; }
    /// Whether the server has answered: all pages came, or it refuses them. Whoever asks tells the player.
    /// Those that were on their way before may be out of date, so it lets them end first.
    Task<bool> FetchAnew();

protected:
    /// The name of the slice.
    virtual std::string GetSliceName() const = 0;
    /// The request for a page.
    virtual ActionPtr FluxAction(int offset, int limit) = 0;
    /// Of the first page; the server decides on the others.
    virtual int GetLimit() const { return 100; }
    /// Asked before each further page: whether those so far are out of date, so that it begins anew.
    virtual bool BeginsAnew() { return false; }

    // Who overrides these calls them too, the last one perhaps later.
    virtual void OnPageLoaded(const DataPtr& page) { pageListeners(page); }
    virtual void Finish();

    virtual void OnFetchError(const ApiError& error) { Tell(ErrorText(error)); }
    void Tell(const std::string& trouble) const {
        if (!isQuiet) SignalHub::Emit(NoticeSignal{trouble});
    }

    DataPtr GetData() const {
        return std::dynamic_pointer_cast<const Data>(GameServerAPI::Store()->GetState(GetSliceName()));
    }

private:
    void StartFetch();
    void RequestPage(int newOffset, int limit);
    void OnAnswer(const ActionPtr& action);
    /// None for what is no page, and for one that promises more without getting on: we would ask for ever.
    DataPtr ReadPage(const StoreAction& action) const;

    bool isFetching = false;
    bool isQuiet = false;
    bool hasFailed = false;
    /// Of the page that was asked for last.
    int offset = 0;
    Event<const DataPtr&> completeListeners;
    Event<const DataPtr&> pageListeners;
};

template <class T, class Data>
void PaginationLoader<T, Data>::Fetch(Listener onComplete, Listener onPage) {
    isQuiet = false;
    if (isFetching) {
        const DataPtr loaded = GetData();
        onPage(loaded);
        onComplete(loaded);
        return;
    }
    completeListeners.Add(std::move(onComplete));
    pageListeners.Add(std::move(onPage));
    StartFetch();
}

template <class T, class Data>
void PaginationLoader<T, Data>::FetchQuietly() {
    if (isFetching) return;
    isQuiet = true;
    StartFetch();
}

template <class T, class Data>
void PaginationLoader<T, Data>::StartFetch() {
    isFetching = true;
    hasFailed = false;
    RequestPage(0, GetLimit());
}

template <class T, class Data>
Task<bool> PaginationLoader<T, Data>::FetchAnew() {
    while (isFetching) co_await NextFrame();
    FetchQuietly();
    while (isFetching) co_await NextFrame();
    co_return !hasFailed;
}

template <class T, class Data>
void PaginationLoader<T, Data>::RequestPage(int newOffset, int limit) {
    offset = newOffset;
    GameServerAPI::Dispatch(FluxAction(offset, limit), {this, &PaginationLoader::OnAnswer});
}

template <class T, class Data>
void PaginationLoader<T, Data>::OnAnswer(const ActionPtr& action) {
    // A list of two players is nobody's.
    if (action->isOfEarlierPlayer) return RequestPage(0, GetLimit());
    const DataPtr page = action->error ? nullptr : ReadPage(*action);
    if (page) {
        OnPageLoaded(page);
        const auto cursor = page->GetPagination();
        if (cursor->hasNext) {
            const bool mustRestart = BeginsAnew();
            if (mustRestart) return RequestPage(0, GetLimit());
            return RequestPage(cursor->offset + cursor->limit, cursor->limit);
        }
    } else {
        hasFailed = !action->error || IsRetryable(*action->error);
        const ApiError unreadable =
            ApiError::Create(ApiErrorKind::RequestNotValidFormat, "Fail to parse data!");
        OnFetchError(action->error.value_or(unreadable));
    }
    isFetching = false;
    Finish();
}

template <class T, class Data>
auto PaginationLoader<T, Data>::ReadPage(const StoreAction& action) const -> DataPtr {
    const auto page = std::make_shared<Data>();
    if (!JsonRecord::Fill(*page, action.answer)) return nullptr;
    const auto cursor = page->GetPagination();
    if (!cursor) return nullptr;
    const std::int64_t nextOffset = std::int64_t(cursor->offset) + cursor->limit;
    const bool advances = cursor->limit > 0 && nextOffset > offset && std::in_range<int>(nextOffset);
    const bool isUsable = !cursor->hasNext || advances;
    return isUsable ? page : nullptr;
}

template <class T, class Data>
void PaginationLoader<T, Data>::Finish() {
    pageListeners.Clear();
    // Those who hear it may fetch anew.
    const auto listeners = std::exchange(completeListeners, {});
    listeners(GetData());
}
