using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>
/// The dates and packages of the offer in three steps, from content/data/SpecialOffers/Models/MultipleStep/. Only the goods, prices and
/// names of the packages are used, not their conditions.
/// </summary>
public sealed class MultipleStepCampaign
{
    /// <summary>In the player's local time, like <see cref="Ends"/>.</summary>
    public required DateTime Begins { get; set; }
    public required DateTime Ends { get; set; }
    public required int FirstLevel { get; set; }

    /// <summary>The three packages for players who have never paid. The others get <see cref="ConvertedModels"/>.</summary>
    public required SOModel[] NonConvertedModels { get; set; }
    public required SOModel[] ConvertedModels { get; set; }

    /// <summary>Identifies the campaign by its first day. A campaign with a new date counts as a new one.</summary>
    public string Name => $"{Begins:yyyy-MM-dd}";

    public bool IsOpen => LocalTime.Now >= Begins && LocalTime.Now <= Ends;

    public static MultipleStepCampaign Current =>
        LocalizationUtil.LoadSingleConfig<MultipleStepCampaign>("SpecialOffers/Models/MultipleStep", nameof(MultipleStepCampaign))!;
}
