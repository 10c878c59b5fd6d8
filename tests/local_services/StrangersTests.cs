using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Microsoft.AspNetCore.Identity;
using Wemble.LocalServices;

namespace Wemble.Tests.LocalServices;

/// <summary>What strangers who can reach a server, or copy its database, can do to the server and its players.</summary>
public sealed class StrangersTests : InFolder
{
    readonly TestServer server = new();
    readonly string big = new('x', 60_000);

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
    }

    static IEnumerable<string> StoredTexts(World world) => world.InTransaction(db =>
        (from table in db.All<string>($"select name from sqlite_schema where type = 'table'")
         from column in db.All<string>($"select name from pragma_table_info({table}) where lower(type) = 'text'")
         let query = $"select {column} from {table} where {column} is not null"
         from text in db.All<string>(System.Runtime.CompilerServices.FormattableStringFactory.Create(query))
         select text).ToList());

    public static TheoryData<string, string> OpenRoutes => new()
    {
        { "/gift-code/player/use", """{"globalUniqueId":"BIG","code":"nowruz"}""" },
        { "/push/subscribe", """{"device":"BIG","topic":"BIG"}""" },
        { "/payments/store/bazaar/begin", """{"buyer":"BIG","sku":"bundle_1","order":"BIG"}""" },
        { "/payments/store/hillapay/begin", """{"buyer":"BIG","sku":"bundle_1","order":"BIG","amount":99999999}""" },
        { "/player/set-username", """{"globalUniqueId":"BIG","username":"Rude name"}""" },
        { "/v1/api/player/signup/", """{"device_id":"BIG"}""" },
        { "/v1/api/reports/", """{"installation":"a","dropped":0,"reports":[{"number":1,"service":"BIG","kind":"BIG","detail":"BIG","values":{"a":"BIG"},"time":"2026-03-21T00:00:00Z"}]}""" },
        { "/v1/api/reports/", """{"installation":"a","dropped":0,"reports":[{"number":1,"service":"a","kind":"a","detail":"BIG","values":{},"time":"2026-03-21T00:00:00Z"}]}""" },
    };

    [Theory, MemberData(nameof(OpenRoutes))]
    public void LongTextsAreNotStored(string path, string body)
    {
        Assert.InRange(server.Post(path, body.Replace("BIG", big[..15_000])).Status, 200, 413);
        Assert.InRange(StoredTexts(server.World).Max(text => text.Length), 1, 2000);
    }

    /// <summary>A server that was restored from a backup has no row for passwords that it has issued since.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PasswordOpensOnlyItsOwnAccount(bool isRestored)
    {
        var (mine, others) = (SignUp(), SignUp());
        if (isRestored) server.World.InTransaction(db => db.Run($"delete from passwords"));
        Assert.Equal([200, 401, 401, 401],
            new[] { mine.Password, others.Password, mine.Access, mine.Refresh }.Select(given => SignIn(mine.Name, given)));
        Assert.Equal(401, server.Post("player/update/statistics/", new { level = 1, statistics = new { } }, mine.Password).Status);
        Assert.Equal(403, server.Post("player/token/refresh/", new { refresh = mine.Password }).Status);

        Assert.Equal(200, server.Post("player/delete_user/", null, mine.Access).Status);
        Assert.Equal((404, 401), (SignIn(mine.Name, mine.Password), SignIn(others.Name, mine.Password)));
    }

    (string Name, string Password, string Access, string Refresh) SignUp()
    {
        var answer = server.Post("player/signup/", new { device_id = "device" });
        return (answer.StringAt("login_info", "username"), answer.StringAt("login_info", "password"),
            answer.StringAt("credentials", "access"), answer.StringAt("credentials", "refresh"));
    }

    int SignIn(string name, string password) => server.Post("player/signin/", new { tavrin_id = name, password }).Status;

    /// <summary>
    /// Opens a database as an earlier version has left it: ids are readable, and a name with Persian digits differs from the same name with
    /// Latin ones.
    /// </summary>
    World Reopened(Action<Db> asBefore, params string[] migrations)
    {
        using (var before = World.Open(folder, server.Clock))
            before.InTransaction(db =>
            {
                asBefore(db);
                foreach (string name in migrations) Assert.Equal(1, db.Run($"delete from migrations where name = {name}"));
            });
        return World.Open(folder, server.Clock);
    }

    static (int Status, string Text) Ask(World world, string path, object? body, string token = "")
    {
        var headers = new Dictionary<string, string> { ["Authorization"] = $"Bearer {token}" };
        var reply = Pipeline.Answer(world, new("POST", path, "", headers, body == null ? [] : Encoding.UTF8.GetBytes(Json.Write(body))));
        return (reply.Status, Encoding.UTF8.GetString(reply.Body));
    }

    [Fact]
    public void DataStoredUnderAnIdIsFoundUnderItsHash()
    {
        using var world = Reopened(db =>
        {
            db.Run($"insert into gift_code_uses values ('DEVICE_ID_1', 'nowruz', 'Nowruz')");
            db.Run($"insert into payments values ('bazaar', 'somebody', 'p9000', 'order', 'receipt', 1, {PaymentState.Paid}, 0)");
        }, "gift-codes/2", "payments/2");
        Assert.Contains("used already", Ask(world, "/gift-code/player/use", new { globalUniqueId = "DEVICE_ID_1", code = "nowruz" }).Text);
        Assert.Contains("receipt", Ask(world, "/payments/store/bazaar/ask", new { buyer = "somebody", sku = "p9000" }).Text);
        Assert.DoesNotContain(StoredTexts(world), text => text is "DEVICE_ID_1" or "somebody");
    }

    [Theory]
    [InlineData("علی۱۲", "۱۲۳۴۵۶۷۸", "علي12", "12345678")]
    [InlineData("Ali12", "12345678", "ali۱۲", "٠۱۲۳۴۵۶۷۸", 401)]
    [InlineData("Ali12", "12345678", "ALI١٢", "١٢٣٤٥٦٧٨")]
    public void AccountNameIsTheSameOnPersianAndLatinKeyboards(string name, string password, string typedName, string typedPassword,
        int status = 200)
    {
        Assert.Equal(200, server.Post("/identity/new", new { account_name = name, password }).Status);
        Assert.Equal(409, server.Post("/identity/new", new { account_name = typedName, password }).Status);
        Assert.Equal(status, server.Post("/identity/signin", new { account_name = typedName, password = typedPassword }).Status);
    }

    [Fact]
    public void AccountsOfOlderVersionsOpenOnBothKeyboardsToo()
    {
        var hasher = new PasswordHasher<string>();
        using var world = Reopened(db =>
        {
            db.Run($"insert into identities values ('1', 'علی۱۲', 'علی۱۲', {hasher.HashPassword("", "۱۲۳۴۵۶۷۸")})");
            db.Run($"insert into identities values ('2', 'sara12', 'Sara12', {hasher.HashPassword("", "12345678")})");
            db.Run($"insert into identities values ('3', 'sara۱۲', 'sara۱۲', {hasher.HashPassword("", "pomegranate")})");
        }, "identity/2");
        foreach (var (name, password, id) in (ReadOnlySpan<(string, string, string)>)
            [("علی۱۲", "۱۲۳۴۵۶۷۸", "1"), ("علی12", "12345678", "1"), ("Sara12", "۱۲۳۴۵۶۷۸", "2"), ("sara۱۲", "pomegranate", "3")])
            Assert.Contains($"\"id\":\"{id}\"", Ask(world, "/identity/signin", new { account_name = name, password }).Text);
    }

    [Fact]
    public void LinkWithoutSavedProgressMovesToTheNextPlayerWhoSignsIn()
    {
        string first = server.SignUp(), second = server.SignUp();
        string proof = server.Post("/identity/new", new { account_name = "Shirin", password = "pomegranate" }).StringAt("token");
        int Link(string player) => server.Post("player/update/email/", new { social_token = proof }, player).Status;
        int Upload(string player) => server.Post("player/update/data/", new { save_data = "{}" }, player).Status;
        Assert.Equal((200, 200), (Link(first), Link(second)));
        Assert.Equal((409, 200), (Upload(first), Upload(second)));
        Assert.Equal((409, 409), (Link(first), Link(second)));
    }

    [Fact]
    public void DatabaseWithoutItsKeyRevealsNeitherProgressNorIds()
    {
        const string garden = """{"id":"DEVICE_ID_1"}""";
        string token;
        using (var world = World.Open(folder, server.Clock))
        {
            var player = Players.Add(world, "device");
            token = Players.IssueToken(world, TokenKind.Access, player);
            world.InTransaction(db => db.Run($"insert into identities values ('1', 'shirin', 'Shirin', '')"));
            world.InTransaction(db => db.Run($"insert into links values ('1', {player.Id})"));
            Assert.Equal(200, Ask(world, "/v1/api/player/update/data/", new { save_data = garden }, token).Status);
            Assert.DoesNotContain(StoredTexts(world), text => text.Contains("DEVICE_ID", StringComparison.Ordinal));
        }
        string Kept(World world) =>
            $"{System.Text.Json.Nodes.JsonNode.Parse(Ask(world, "/v1/api/player/update/data/", null, token).Text)!["save_data"]}";
        using var again = World.Open(folder, server.Clock);
        Assert.Equal(garden, Kept(again));
        again.InTransaction(db => db.Run($"update saves set data = {garden}"));  // earlier versions didn't encrypt it
        Assert.Equal(garden, Kept(again));
    }

    [Fact]
    public void GamesGetAServerAddressThatTheyCanReach()
    {
        Assert.Equal(["http://127.0.0.1:7350/"], JoinAddresses.For(new("http://127.0.0.1:7350"), null)
            .Select(address => address.AbsoluteUri));
        Assert.All(JoinAddresses.For(new("http://0.0.0.0:7350"), null), address => Assert.NotEqual("0.0.0.0", address.Host));
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=club", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        var names = new SubjectAlternativeNameBuilder();
        names.AddDnsName("club.example");
        request.CertificateExtensions.Add(names.Build());
        using var certificate = request.CreateSelfSigned(server.Clock.Utc, server.Clock.Utc.AddDays(1));
        Assert.Equal(["https://club.example:7350/"], JoinAddresses.For(new("https://0.0.0.0:7350"), certificate)
            .Select(address => address.AbsoluteUri));
    }
}
