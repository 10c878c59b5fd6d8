using Wemble.Online;

namespace Wemble.Shop;

/// <summary>Asks the maker's service whether a purchase is real. Only the status counts, whatever the body says: 409 for one that is consumed.</summary>
sealed class VerificationRequestHandler(string baseUrl, string path)
{
    public async Task<OrderState> CheckForVerification()
    {
        var reply = await new HttpRequestHandler(ServerAddresses.Of(baseUrl).AbsoluteUri).SendRequestAsync<object>(new(path, HttpMethod.Get));
        if (reply.IsShowingSuccess()) return OrderState.Paid;
        return reply.IsMadeUp ? OrderState.Unknown : reply.StatusCode switch { 409 => OrderState.Consumed, 404 or 410 => OrderState.Closed, _ => OrderState.Unknown };
    }
}
