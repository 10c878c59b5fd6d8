using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;

namespace Wemble.LocalServices;

/// <summary>What a token is used for, and how long it is valid. A token of one kind isn't accepted in place of another.</summary>
sealed record TokenKind(string Audience, TimeSpan Lifetime)
{
    public static readonly TokenKind
        Access = new("access", TimeSpan.FromHours(1)),
        Refresh = new("refresh", TimeSpan.FromDays(30)),
        GameSession = new("game", TimeSpan.FromHours(2)),
        GameRefresh = new("game-refresh", TimeSpan.FromDays(30)),
        Identity = new("identity", TimeSpan.FromHours(1)),
        Password = new("password", TimeSpan.FromDays(36500));  // made by the server for each computer of a player, and never expires
}

/// <summary>Makes and checks the signed tokens by which the server recognises players and users.</summary>
sealed class Tokens(World world, byte[] secret)
{
    readonly JsonWebTokenHandler handler = new() { SetDefaultTimesOnTokenCreation = false };
    readonly SymmetricSecurityKey key = new(secret);

    /// <summary>
    /// Makes a token. The token has no start date, because with one it would be refused after the server's clock was set back.
    /// </summary>
    /// <param name="subject">The name or id of the player or user.</param>
    public string Issue(TokenKind kind, string subject, Dictionary<string, object>? claims = null) =>
        handler.CreateToken(new SecurityTokenDescriptor
        {
            Audience = kind.Audience,
            Expires = (world.Now + kind.Lifetime).UtcDateTime,
            Claims = new Dictionary<string, object>(claims ?? []) { ["sub"] = subject },
            SigningCredentials = new(key, SecurityAlgorithms.HmacSha256),
        });

    /// <returns>The name or id for which the token was made. Null if the token is forged, expired, or of another kind.</returns>
    public string? SubjectOf(TokenKind kind, string? token)
    {
        if (string.IsNullOrEmpty(token)) return null;
        // This doesn't block the thread. The method is only asynchronous for keys that have to be downloaded.
        var result = handler.ValidateTokenAsync(token, new TokenValidationParameters
        {
            ValidAudience = kind.Audience,
            ValidateIssuer = false,
            IssuerSigningKey = key,
            ValidAlgorithms = [SecurityAlgorithms.HmacSha256],
            LifetimeValidator = (_, expires, _, _) => expires > world.Now.UtcDateTime,
        }).GetAwaiter().GetResult();
        return result.IsValid ? ((JsonWebToken)result.SecurityToken).Subject : null;
    }
}
