/*
 * Holds one TCP socket with a TLS stream around it, and lets isTls decide which of them carries
 * the data. Connect looks up the host, connects the TCP socket and, with TLS, shakes hands; a step
 * that fails throws. The templates in the header reduce reads and writes to one buffer and one
 * type of handler before they get here. Cut and TearDown act on the TCP socket even with TLS.
 */
#include "engine/net/Wire.h"

#include "engine/net/Address.h"
#include "engine/net/SocketThread.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/websocket/teardown.hpp>

namespace asio = boost::asio;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {

asio::ssl::context& TlsContext() {
    static asio::ssl::context& context = []() -> asio::ssl::context& {
        auto& created = *new asio::ssl::context(asio::ssl::context::tls_client);
        SSL_CTX_set_min_proto_version(created.native_handle(), TLS1_2_VERSION);
        created.set_default_verify_paths();
        created.set_verify_mode(asio::ssl::verify_peer);
        return created;
    }();
    return context;
}

} // namespace

struct Wire::Streams {
    asio::ssl::stream<tcp::socket> tls{SocketThread::Context(), TlsContext()};
    // Refers into tls, so it has to be declared after it: members are initialized in this order.
    tcp::socket& plain = tls.next_layer();
    tcp::resolver resolver{SocketThread::Context()};
    bool isTls;
    bool isCut = false;
};

Wire::Wire(bool isTls)
    : streams(new Streams{.isTls = isTls}) {}

Wire::~Wire() = default;

Wire::executor_type Wire::get_executor() {
    return streams->plain.get_executor();
}

asio::awaitable<void> Wire::Connect(const Address& target) {
    Streams& s = *streams;
    const std::string port = std::to_string(target.EffectivePort());
    const auto found = co_await s.resolver.async_resolve(target.host, port, use_awaitable);
    // Cancelling comes too late if the lookup's result is already queued. async_connect would then
    // reopen the socket that Cut has closed.
    if (s.isCut) throw boost::system::system_error(asio::error::operation_aborted);
    co_await asio::async_connect(s.plain, found, use_awaitable);
    s.plain.set_option(tcp::no_delay(true));
    if (!s.isTls) co_return;
    SSL_set_tlsext_host_name(s.tls.native_handle(), target.host.c_str());
    // Without this, a valid certificate for another host would pass. It has to be set before the
    // handshake, which calls it.
    s.tls.set_verify_callback(asio::ssl::host_name_verification(target.host));
    co_await s.tls.async_handshake(asio::ssl::stream_base::client, use_awaitable);
}

void Wire::Cut() {
    streams->isCut = true;
    streams->resolver.cancel();
    boost::system::error_code ignored;
    streams->plain.close(ignored);
}

void Wire::Read(asio::mutable_buffer buffer, Done<std::size_t> done) {
    if (streams->isTls) return streams->tls.async_read_some(buffer, std::move(done));
    streams->plain.async_read_some(buffer, std::move(done));
}

void Wire::Write(Done<std::size_t> done) {
    // The operation only points to these bytes, so outgoing must not change until done is called.
    const asio::const_buffer bytes = asio::buffer(std::as_const(outgoing));
    if (streams->isTls) return streams->tls.async_write_some(bytes, std::move(done));
    streams->plain.async_write_some(bytes, std::move(done));
}

void Wire::TearDown(boost::beast::role_type role, Done<> done) {
    boost::beast::websocket::async_teardown(role, streams->plain, std::move(done));
}
