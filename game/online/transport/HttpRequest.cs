using System.Text;

namespace Wemble.Online;

/// <summary>Can be sent again: each send builds a fresh message.</summary>
public class HttpRequest(string path, HttpMethod method, object? body = null)
{
    public string Path { get; set; } = path;
    public HttpMethod Method { get; set; } = method;

    /// <summary>Sent as JSON, nulls written. A GET sends none.</summary>
    public object? Body { get; set; } = body;
    public Dictionary<string, string> Headers { get; } = [];

    internal string? BodyText() => Body == null || Method == HttpMethod.Get ? null : StoredJson.WriteWithNulls(Body);

    internal HttpRequestMessage CreateRequestMessage(string baseURI, string? bodyText)
    {
        var message = new HttpRequestMessage(Method, baseURI + Path);
        if (bodyText != null) message.Content = new StringContent(bodyText, Encoding.UTF8, "application/json");
        foreach (var (name, value) in Headers) message.Headers.Add(name, value);
        return message;
    }
}
