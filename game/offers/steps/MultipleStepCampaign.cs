using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>content/data/SpecialOffers/Models/MultipleStep/. Of a step's model only the goods, the prices and the names count.</summary>
public sealed class MultipleStepCampaign
{
    /// <summary>In the player's own time.</summary>
    public required DateTime Begins { get; set; }
    public required DateTime Ends { get; set; }
    public required int FirstLevel { get; set; }
    public required SOModel[] NonConvertedModels { get; set; }
    public required SOModel[] ConvertedModels { get; set; }

    /// <summary>With new dates it is another one. The same in every time zone.</summary>
    public string Name => $"{Begins:yyyy-MM-dd}";

    public bool IsOpen => LocalTime.Now >= Begins && LocalTime.Now <= Ends;

    public static MultipleStepCampaign Current => LocalizationUtil.LoadSingleConfig<MultipleStepCampaign>("SpecialOffers/Models/MultipleStep", nameof(MultipleStepCampaign))!;
}
