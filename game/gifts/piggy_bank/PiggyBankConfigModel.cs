using System.Text.Json.Serialization;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>One size of the bank, in the server's short names.</summary>
public sealed class PiggyBankConfigModel
{
    /// <summary>From here on it can be bought, and its countdown runs.</summary>
    [JsonPropertyName("mc")] public int MidCoin { get; set; }
    [JsonPropertyName("fc")] public int FullCoin { get; set; }

    /// <summary>Wins that fill it.</summary>
    [JsonPropertyName("lc")] public int LevelCountMustPass { get; set; }

    /// <summary>In toman.</summary>
    [JsonPropertyName("price")] public int Price { get; set; }
    [JsonPropertyName("sku")] public string MarketSku { get; set; } = "";

    /// <summary>The tier of buyers that its purchase reaches.</summary>
    [JsonPropertyName("item_number")] public int ItemNumber { get; set; }
    [JsonPropertyName("ant")] public string AnalyticsType { get; set; } = "";
    [JsonPropertyName("ak")] public string AdjustKey { get; set; } = "";
    [JsonPropertyName("aks")] public string AdjustKeySecond { get; set; } = "";

    [JsonIgnore] public int CoinsOfAWin => LevelCountMustPass == 0 ? 0 : FullCoin / LevelCountMustPass;
}

/// <summary>content/data/PiggyBank/.</summary>
public sealed class PiggyBankConfig
{
    sealed record Remote([property: JsonRequired] PiggyBankConfigModel[]? config);

    /// <summary>For when there are no steps.</summary>
    public required PiggyBankConfigModel Default { get; set; }
    public required PiggyBankConfigModel[] Steps { get; set; }

    public static PiggyBankConfig Current => LocalizationUtil.LoadSingleConfig<PiggyBankConfig>("PiggyBank", nameof(PiggyBankConfig))!;

    /// <summary>The server's, unless they can't be read.</summary>
    public PiggyBankConfigModel[] StepsInForce()
    {
        var entry = ABTestRepository.PiggyBankConfigV2 with
        {
            ParseError = "Piggy Bank AbTest Json Failed To Parse: ", EmptyError = "Piggy Bank AbTest Json Is Null or Empty!",
        };
        return entry.Read<Remote>()?.config ?? Steps;
    }
}
