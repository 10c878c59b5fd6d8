using Wemble.Online;

namespace Wemble.Shop;

/// <summary>Asks the game maker's payment service whether a payment is real. Only the reply's status code counts, not its body.</summary>
sealed class VerificationRequestHandler(string baseUrl, string path)
{
    public async Task<PaymentStatus> CheckForVerification()
    {
        var server = new HttpRequestHandler(ServerAddresses.Of(baseUrl).AbsoluteUri);
        var reply = await server.SendRequestAsync<object>(new(path, HttpMethod.Get));
        if (reply.IsShowingSuccess()) return PaymentStatus.Paid;
        if (!reply.IsFromServer) return PaymentStatus.Unknown;
        return reply.StatusCode switch
        {
            409 => PaymentStatus.Consumed,
            404 or 410 => PaymentStatus.Invalid,
            _ => PaymentStatus.Unknown,
        };
    }
}
