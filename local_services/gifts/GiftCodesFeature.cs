using System.Globalization;
using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>Says what a code of content/data/Server/GiftCodes.json is worth.</summary>
sealed class GiftCodesFeature : Feature
{
    sealed record Use(string globalUniqueId, string code);
    sealed record Code(string Name, string[] Spellings, Dictionary<string, int> Gift, int[]? Months = null);

    public override Migration[] Migrations =>
    [
        new("gift-codes/1",
            "create table gift_code_uses (who text not null, name text not null, spelling text not null, primary key (who, name))"),
        new("gift-codes/2", "update gift_code_uses set who = hash(who)"),
    ];

    public override void Map(Routes routes) => routes.Open.MapPost("/gift-code/player/use", Redeem);

    /// <summary>
    /// The player may send the same code again, since the reply may have been lost. The game remembers which codes have paid, and tells
    /// capitals apart. So a second request must have the same capitals, or one code would pay several times.
    /// </summary>
    static object Redeem(World world, Use use)
    {
        var code = Array.Find(world.Content.Read<Code[]>("data/Server/GiftCodes"),
            one => one.Spellings.Any(spelling => Typed.ComparisonKey(spelling) == Typed.ComparisonKey(use.code)));
        if (code == null || code.Months?.Contains(new PersianCalendar().GetMonth(world.Now.DateTime)) == false)
            return new { msg = "unknown code" };
        string who = World.Hash(use.globalUniqueId);
        string? used = world.Do(db =>
        {
            db.Run($"insert or ignore into gift_code_uses values ({who}, {code.Name}, {use.code})");
            return db.One<string>($"select spelling from gift_code_uses where who = {who} and name = {code.Name}");
        });
        if (Typed.ComparisonKeyWithCapitals(used!) != Typed.ComparisonKeyWithCapitals(use.code)) return new { msg = "used already" };
        var gift = new JsonObject { ["co"] = use.code };
        foreach (var (kind, amount) in code.Gift) gift[kind] = amount;
        return new { msg = "ok", data = new { giftCodeName = code.Name, rewardsConfig = gift } };
    }
}
