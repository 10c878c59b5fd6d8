using System.Text;

namespace Wemble.LocalServices;

/// <summary>The answer to a request. Handlers only return one if they don't answer with status 200 and JSON.</summary>
public sealed record Reply(int Status, byte[] Body, string ContentType)
{
    public IReadOnlyList<(string Name, string Value)> Headers { get; init; } = [];

    public static Reply Of(object? json, int status = 200) => OfText(Json.Write(json), "application/json", status);
    public static Reply OfText(string text, string type, int status = 200) =>
        new(status, Encoding.UTF8.GetBytes(text), $"{type}; charset=utf-8");
    public static Reply Redirect(string address) => OfText("", "text/plain", 303) with { Headers = [("Location", address)] };
}
