namespace Wemble.LocalServices;

/// <summary>Says what a code of content/data/Server/GiftCodes.json is worth.</summary>
sealed class GiftCodesFeature : Feature
{
    sealed record Use(string code);

    public override void Map(Routes routes) => routes.Open.MapPost("/gift-code/player/use", object (World world, Use use) =>
    {
        if (world.Content.Tree("data/Server/GiftCodes")[use.code] is not { } gift) return new { msg = "unknown code" };
        gift["co"] = use.code;
        return new { msg = "ok", data = new { giftCodeName = use.code, rewardsConfig = gift } };
    });
}
