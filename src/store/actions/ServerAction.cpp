/*
 * Fills in a StoreAction step by step. The methods change the one action that the builder holds
 * and return the builder, so calls can be chained until it converts to an ActionPtr.
 */
#include "store/actions/ServerAction.h"

#include "models/LoginData.h"
#include "store/GameServerAPI.h"

// Put, Patch and Delete also set isPostRequest; the content type tells them apart.
ServerAction& ServerAction::Send(StoreAction::ContentType type, const Json& body) {
    action->isPostRequest = true;
    action->requestContentType = type;
    if (!body.IsAbsent()) action->jsonPayload = body.ToText();
    return *this;
}

ServerAction& ServerAction::Post(const Json& body) {
    // Only a post changes its content type when there's no body.
    return Send(body.IsAbsent() ? StoreAction::ContentType::Default : StoreAction::ContentType::Json, body);
}
ServerAction& ServerAction::Put(const Json& body) {
    return Send(StoreAction::ContentType::Put, body);
}
ServerAction& ServerAction::Patch(const Json& body) {
    return Send(StoreAction::ContentType::Patch, body);
}
ServerAction& ServerAction::Delete(const Json& body) {
    return Send(StoreAction::ContentType::Delete, body);
}

ServerAction& ServerAction::MayBeMissing() {
    action->mayBeMissing = true;
    return *this;
}
ServerAction& ServerAction::PlainSuccessSuffices() {
    action->plainSuccessSuffices = true;
    return *this;
}
ServerAction& ServerAction::WithoutToken() {
    action->accessTokenType = StoreAction::TokenKind::None;
    return *this;
}

ServerAction& ServerAction::Header(const std::string& name, std::string value) {
    action->headers[name] = std::move(value);
    return *this;
}

ServerAction& ServerAction::With(const std::string& key, Any value) {
    action->parameters[key] = std::move(value);
    return *this;
}

// Walks to the end of the chain, so follow-ups run in the order added. Passing an action that's
// already in the chain would close a loop, and the next call would never end.
ServerAction& ServerAction::Then(ActionPtr next) {
    ActionPtr* last = &action->next;
    while (*last) last = &(*last)->next;
    *last = std::move(next);
    return *this;
}

std::string ServerAction::MyId() {
    return GameServerAPI::Store()->GetLoginData()->userId;
}
