using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Tokens;

namespace Wemble.LocalServices;

/// <summary>A token of one kind is no good as another.</summary>
sealed record TokenKind(string Audience, TimeSpan Life)
{
    public static readonly TokenKind Access = new("access", TimeSpan.FromHours(1)), Refresh = new("refresh", TimeSpan.FromDays(30)),
        GameSession = new("game", TimeSpan.FromHours(2)), GameRefresh = new("game-refresh", TimeSpan.FromDays(30)),
        Identity = new("identity", TimeSpan.FromHours(1)),
        Password = new("password", TimeSpan.FromDays(36500));  // passwords don't expire
}

sealed class Tokens(World world, byte[] secret)
{
    readonly JsonWebTokenHandler handler = new() { SetDefaultTimesOnTokenCreation = false };
    readonly SymmetricSecurityKey key = new(secret);

    /// <summary>Without a "not before": clocks get set back.</summary>
    public string Issue(TokenKind kind, string subject, Dictionary<string, object>? claims = null) =>
        handler.CreateToken(new SecurityTokenDescriptor
    {
        Audience = kind.Audience,
        Expires = (world.Now + kind.Life).UtcDateTime,
        Claims = new Dictionary<string, object>(claims ?? []) { ["sub"] = subject },
        SigningCredentials = new(key, SecurityAlgorithms.HmacSha256),
    });

    /// <summary>Whose token it is; null unless it is ours, of this kind and still good.</summary>
    public string? SubjectOf(TokenKind kind, string? token)
    {
        if (string.IsNullOrEmpty(token)) return null;
        // Nothing in it waits: the key is at hand.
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
