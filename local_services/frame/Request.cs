using System.Text;
using Microsoft.AspNetCore.WebUtilities;

namespace Wemble.LocalServices;

/// <summary>A request, whether it came over the network or from a game in the same process.</summary>
public sealed record Request(string Method, string Path, string QueryText, IReadOnlyDictionary<string, string> Headers, byte[] Body)
{
    /// <summary>The caller's IP address. Null if the caller is on this machine.</summary>
    public string? Address { get; init; }
    public bool IsFromThisMachine => Address == null;

    public string BodyText => Encoding.UTF8.GetString(Body);
    public string? BearerToken =>
        Header("Authorization") is { } header && header.StartsWith("Bearer ", StringComparison.Ordinal) ? header["Bearer ".Length..] : null;

    public string? Header(string name) => Headers.GetValueOrDefault(name);
    public string? Query(string name) => ValueIn(QueryText, name);

    /// <summary>A field of a page's form.</summary>
    public string? Field(string name) => ValueIn(BodyText, name);

    static string? ValueIn(string pairs, string name) =>
        QueryHelpers.ParseQuery(pairs).TryGetValue(name, out var values) ? values[0] : null;

    /// <summary>For logs. The query and the body are left out, because they may contain secrets.</summary>
    public override string ToString() => $"{Method} {Path}";
}
