using Wemble.Online;

namespace Wemble.Shop;

/// <summary>Asks the maker's service whether a purchase is real. Only the status counts, whatever the body says.</summary>
sealed class VerificationRequestHandler(string baseUrl, string path)
{
    public async Task<bool> CheckForVerification() =>
        (await new HttpRequestHandler(ServerAddresses.Of(baseUrl).AbsoluteUri).SendRequestAsync<object>(new(path, HttpMethod.Get))).IsShowingSuccess();
}
