using System.Text;

namespace Wemble.Online;

/// <summary>
/// A request to a server. It can be sent several times, because each time a new <see cref="HttpRequestMessage"/> is made.
/// </summary>
public class HttpRequest(string path, HttpMethod method, object? body = null)
{
    public string Path { get; set; } = path;
    public HttpMethod Method { get; set; } = method;

    /// <summary>Sent as JSON, including members that are null. Ignored in a GET request.</summary>
    public object? Body { get; set; } = body;

    public Dictionary<string, string> Headers { get; } = [];

    internal string? BodyText()
    {
        if (Body == null || Method == HttpMethod.Get) return null;
        return StoredJson.WriteWithNulls(Body);
    }

    /// <param name="bodyText">The result of <see cref="BodyText"/>. The caller also logs it.</param>
    internal HttpRequestMessage CreateRequestMessage(string baseURI, string? bodyText)
    {
        var message = new HttpRequestMessage(Method, baseURI + Path);
        if (bodyText != null) message.Content = new StringContent(bodyText, Encoding.UTF8, "application/json");
        foreach (var (name, value) in Headers) message.Headers.Add(name, value);
        return message;
    }
}
