using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>Redeems the gift codes of content/data/Server/GiftCodes.json, each once for a player.</summary>
sealed class GiftCodesFeature : Feature
{
    sealed record UseRequest(string globalUniqueId, string code);
    sealed record Code(string Name, string[] Spellings, Dictionary<string, int> Gift, int[]? Months = null);

    public override Migration[] Migrations =>
    [
        new("gift-codes/1",
            "create table gift_code_uses (who text not null, name text not null, spelling text not null, primary key (who, name))"),
        new("gift-codes/2", "update gift_code_uses set who = hash(who)"),
    ];

    public override void Map(Routes routes) => routes.Open.MapPost("/gift-code/player/use", Redeem);

    /// <summary>Checks a code, and returns the reward that the game gives the player.</summary>
    static object Redeem(World world, UseRequest request)
    {
        string typedKey = Typed.ComparisonKey(request.code);
        var codes = world.Content.Read<Code[]>("data/Server/GiftCodes");
        var code = Array.Find(codes, candidate => candidate.Spellings.Any(spelling => Typed.ComparisonKey(spelling) == typedKey));
        if (code == null) return new { msg = "unknown code" };

        // Some codes are only valid in certain months.
        int month = new PersianCalendar().GetMonth(world.Now.DateTime);
        if (code.Months != null && !code.Months.Contains(month)) return new { msg = "unknown code" };

        if (!TryToUse(world, request, code.Name)) return new { msg = "used already" };

        // "co" is the code. All other values are rewards.
        var gift = new JsonObject { ["co"] = request.code };
        foreach (var (kind, amount) in code.Gift) gift[kind] = amount;
        return new { msg = "ok", data = new { giftCodeName = code.Name, rewardsConfig = gift } };
    }

    /// <summary>
    /// Stores that the player has used a code, and in which spelling. The game treats "ROSE" and "rose" as two different codes, and would
    /// give the reward twice.
    /// </summary>
    /// <returns>False if the player has used the code before in another spelling.</returns>
    static bool TryToUse(World world, UseRequest request, string codeName)
    {
        string who = World.Hash(request.globalUniqueId);
        string firstSpelling = world.InTransaction(db =>
        {
            db.Run($"insert or ignore into gift_code_uses values ({who}, {codeName}, {request.code})");
            return db.One<string>($"select spelling from gift_code_uses where who = {who} and name = {codeName}");
        })!;

        // The same spelling is accepted again, because the first reply may have been lost. The game gives the reward only once for each
        // spelling.
        string firstKey = Typed.CaseSensitiveKey(firstSpelling);  // without spaces, and with standard digits
        return firstKey == Typed.CaseSensitiveKey(request.code);
    }
}
