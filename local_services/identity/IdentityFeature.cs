namespace Wemble.LocalServices;

/// <summary>Accounts that people make themselves: a name and a password give an id token, which the other services trust.</summary>
sealed class IdentityFeature : Feature
{
    sealed record Login(string account_name, string password);
    sealed record Check(string token);
    sealed record Identity(string Id, string Name, string Password);

    public override Migration[] Migrations =>
    [
        new("identity/1", "create table identities (id text primary key, folded text not null unique, name text not null, password text not null)"),
        // Of two names that differ by their digits alone, the later keeps its own.
        new("identity/2", "update or ignore identities set folded = on_any_keyboard(folded)"),
    ];

    public override void Map(Routes routes)
    {
        routes.Open.MapPost("/identity/new", Make);
        routes.Open.MapPost("/identity/signin", SignIn);
        routes.Open.MapPost("/identity/check", (World world, Check body) => new { id = Verified(world, body.token) });
    }

    /// <returns>The id of the identity whose token it is.</returns>
    public static string Verified(World world, string? token) => Of(world, token) ?? throw Refusal.NotSignedIn;

    /// <summary>Null for a bad token, and for that of a deleted identity.</summary>
    public static string? Of(World world, string? token) =>
        world.Tokens.SubjectOf(TokenKind.Identity, token) is { } id && world.Do(db => db.Any($"select 1 from identities where id = {id}")) ? id : null;

    static object Make(World world, Request request, Login login)
    {
        if (login.account_name.Length is < 3 or > 24 || !login.account_name.All(char.IsLetterOrDigit)) throw new Refusal(400, "SignIn/BadName");
        if (login.password.Length < 8) throw new Refusal(400, "SignIn/ShortPassword");
        world.Limits.AllowNewAccount(request);
        var made = new Identity(world.SecretText(), login.account_name, Passwords.Hash(world, request, login.password));
        if (world.Do(db => db.Run($"insert or ignore into identities values ({made.Id}, {Folded(made.Name)}, {made.Name}, {made.Password})")) == 0) throw new Refusal(409, "SignIn/NameIsTaken");
        return LetIn(world, made);
    }

    static object SignIn(World world, Request request, Login login)
    {
        string folded = Folded(login.account_name), asTyped = Typed.SameLetters(login.account_name.ToLowerInvariant());
        var known = world.Do(db => db.One<Identity>($"select id, name, password from identities where folded in ({folded}, {asTyped}) order by folded = {folded}"));
        return Passwords.IsRight(world, request, World.Hash(folded), known?.Password, login.password) ? LetIn(world, known!) : throw new Refusal(401, "SignIn/Wrong");
    }

    /// <summary>One name whatever its case, and on whichever keyboard it was typed.</summary>
    static string Folded(string name) => Typed.OnAnyKeyboard(name.ToLowerInvariant());

    // The name is the first half of the e-mail, which no log may hold: it travels under masked members alone.
    static object LetIn(World world, Identity it) => new { id = it.Id, email = $"{it.Name}@players.invalid", token = world.Tokens.Issue(TokenKind.Identity, it.Id) };
}
