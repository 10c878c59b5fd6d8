namespace Wemble.Online;

/// <summary>Downloads pictures whose addresses a server has sent, for example for a sponsored offer.</summary>
public static class PictureDownload
{
    const int MaxBytes = 4 << 20, TimeoutSeconds = 40;

    /// <param name="address">A web address, or a path at the main server.</param>
    /// <returns>Null if the download fails. The log then has the reason.</returns>
    public static async Task<Picture?> Get(string address)
    {
        var run = Run.Current;
        try
        {
            if (!address.StartsWith('/') && !ServerAddresses.IsWebAddress(address)) return Fail("it is no web address");
            using var request = new HttpRequestMessage(HttpMethod.Get, ServerAddresses.Of(address));
            var answer = await run.Get<Web>().Send(request, TimeSpan.FromSeconds(TimeoutSeconds));
            if (!answer.IsSuccess) return Fail($"the server answered {answer.Status}");
            if (answer.Bytes.Length > MaxBytes) return Fail("it is too large");
            return await run.Get<Pictures>().FromBytes(answer.Bytes) ?? Fail("it is no picture that can be shown");
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or UriFormatException) { return Fail(e.Message); }

        Picture? Fail(string reason)
        {
            string addressForLog = address.Split('?')[0];  // the query may contain secrets
            run.Note($"The picture {addressForLog} was not downloaded: {reason}");
            return null;
        }
    }
}
