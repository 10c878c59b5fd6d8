namespace Wemble.LocalServices;

/// <summary>
/// Accounts that players create themselves, with a name and a password. Signing in returns an id token, with which the player proves the
/// identity to the other features.
/// </summary>
sealed class IdentityFeature : Feature
{
    sealed record Login(string account_name, string password);
    sealed record CheckRequest(string token);
    sealed record Identity(string Id, string Name, string PasswordHash);

    public override Migration[] Migrations =>
    [
        new("identity/1",
            "create table identities (id text primary key, folded text not null unique, name text not null, password text not null)"),
        // Earlier versions allowed two names that differ only in the kind of their digits. The later one keeps its old spelling.
        new("identity/2", "update or ignore identities set folded = with_standard_characters(folded)"),
    ];

    public override void Map(Routes routes)
    {
        routes.Open.MapPost("/identity/new", SignUp);
        routes.Open.MapPost("/identity/signin", SignIn);
        routes.Open.MapPost("/identity/check", (World world, CheckRequest request) => new { id = Verified(world, request.token) });
    }

    /// <returns>The id of the identity to which the token belongs.</returns>
    /// <exception cref="Refusal">The token is invalid.</exception>
    public static string Verified(World world, string? token) => Of(world, token) ?? throw Refusal.NotSignedIn;

    /// <returns>The id of the identity to which the token belongs. Null if the token is invalid or the identity was deleted.</returns>
    public static string? Of(World world, string? token)
    {
        string? id = world.Tokens.SubjectOf(TokenKind.Identity, token);
        if (id == null) return null;
        bool exists = world.InTransaction(db => db.Any($"select 1 from identities where id = {id}"));
        return exists ? id : null;
    }

    static object SignUp(World world, Request request, Login login)
    {
        if (login.account_name.Length is < 3 or > 24 || !login.account_name.All(char.IsLetterOrDigit))
            throw new Refusal(400, "SignIn/BadName");
        if (login.password.Length < 8) throw new Refusal(400, "SignIn/ShortPassword");
        world.Limits.RefuseTooManyNewAccounts(request);
        var identity = new Identity(world.NewSecretText(), login.account_name, Passwords.Hash(world, request, login.password));
        int added = world.InTransaction(db => db.Run($"""
            insert or ignore into identities values ({identity.Id}, {NameKey(identity.Name)}, {identity.Name}, {identity.PasswordHash})
            """));
        if (added == 0) throw new Refusal(409, "SignIn/NameIsTaken");
        return MakeSignInReply(world, identity);
    }

    static object SignIn(World world, Request request, Login login)
    {
        var identity = world.InTransaction(db => FindByName(db, login.account_name));
        string nameHash = World.Hash(NameKey(login.account_name));
        bool isRight = Passwords.Verify(world, request, nameHash, identity?.PasswordHash, login.password);
        return isRight ? MakeSignInReply(world, identity!) : throw new Refusal(401, "SignIn/Wrong");
    }

    /// <summary>Finds an identity by its name. It doesn't matter whether Persian or Latin digits are typed.</summary>
    static Identity? FindByName(Db db, string name)
    {
        // In earlier versions, the digits could be the only difference between two names. So first look for exactly these digits.
        string keyWithTypedDigits = Typed.WithPersianLetters(name.ToLowerInvariant());
        return FindByKey(db, keyWithTypedDigits) ?? FindByKey(db, NameKey(name));
    }

    static Identity? FindByKey(Db db, string key) =>
        db.One<Identity>($"select id, name, password from identities where folded = {key}");

    /// <summary>
    /// The form in which names are compared: capitals and the kind of keyboard make no difference. It is in the column "folded".
    /// </summary>
    static string NameKey(string name) => Typed.WithStandardCharacters(name.ToLowerInvariant());

    // The reply contains the name only as a part of an e-mail address. The game hides e-mail addresses in its log, so it hides the name
    // too.
    static object MakeSignInReply(World world, Identity identity) => new
    {
        id = identity.Id,
        email = $"{identity.Name}@players.invalid",
        token = world.Tokens.Issue(TokenKind.Identity, identity.Id),
    };
}
