namespace Wemble.Online;

/// <summary>Pictures that an event names by their addresses.</summary>
public static class PictureDownload
{
    const int MostBytes = 4 << 20, Seconds = 40;

    /// <summary>From a web address, or a path at the maker's server. Null where it fails: the log says why.</summary>
    public static async Task<Picture?> Get(string address)
    {
        var run = Run.Current;
        try
        {
            if (!address.StartsWith('/') && !ServerAddresses.IsWebAddress(address)) return Fail("it is no web address");
            using var request = new HttpRequestMessage(HttpMethod.Get, ServerAddresses.Of(address));
            var answer = await run.Get<Web>().Send(request, TimeSpan.FromSeconds(Seconds));
            if (!answer.IsSuccess) return Fail($"the server answered {answer.Status}");
            if (answer.Bytes.Length > MostBytes) return Fail("it is too large");
            return await run.Get<Pictures>().FromBytes(answer.Bytes) ?? Fail("it is no picture that can be shown");
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or UriFormatException) { return Fail(e.Message); }

        Picture? Fail(string why)
        {
            run.Note($"The picture {address.Split('?')[0]} was not downloaded: {why}");
            return null;
        }
    }
}
