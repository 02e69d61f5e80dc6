/*
 * Replaces the network with a middleware that puts the chosen text or an error into an action
 * before the reducers see it. Derived tests call Reduce or Fail and then look at State. This works
 * without running frames, because DispatchNoWait is done with such an action when it returns.
 */
#pragma once

#include "StoreTest.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/Reducers.h"

/// The complete store of a player called "me". The tests supply the servers' responses.
class AnsweredStoreTest : public StoreTest {
protected:
    AnsweredStoreTest() {
        GameServerAPI::TouchInstance();
        const auto answer = [this](const auto&, const ActionPtr& action, const DataStore::Next& next) {
            if (status != 200) action->error = ApiError::Create(status, "Tea time");
            // An action without an address expects no response, so it passes on unchanged.
            if (status == 200 && action->apiUrl) action->TakeResponse(text);
            next(action);
        };
        DataStore::Instance()->Initialize({answer}, MakeReducers());
        Restore<LoginStateReducer>(R"({"userId": "me", "identityAddress": "0xme"})");
    }

    void Reduce(const ActionPtr& action, const std::string& answer = "{}") {
        text = answer;
        GameServerAPI::DispatchNoWait(action);
    }
    void Fail(const ActionPtr& action) {
        status = 500;
        GameServerAPI::DispatchNoWait(action);
        // Later calls to Reduce rely on this.
        status = 200;
    }
    template <class Reducer>
    void Restore(const std::string& stored) {
        Reduce(StoreActions::RestoreData(Reducer::Name(), stored));
    }

    /// Whether the slice survives saving and loading.
    template <class Reducer>
    bool SurvivesSaving() {
        const auto write = [] {
            const std::string& name = Reducer::Name();
            return DataStore::Instance()->FindReducer(name)->ToText(*State().GetState(name));
        };
        const std::string stored = write();
        Reduce(StoreActions::RemoveData(Reducer::Name()));
        // Removing the slice must change its text, otherwise the comparison at the end would prove
        // nothing.
        if (write() == stored) return false; // the slice was empty
        Restore<Reducer>(stored);
        return write() == stored;
    }

    static const StoreState& State() { return *GameServerAPI::Store(); }

private:
    std::string text;
    int status = 200;
};
