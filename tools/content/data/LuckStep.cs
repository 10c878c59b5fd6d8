using System.Text.Json.Nodes;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>Refuses a beginner's luck that never comes, and a wheel or a claw that nothing can be drawn from.</summary>
sealed class LuckStep : IBuildStep
{
    const int WheelSlots = 8;

    public void Build(Workshop shop)
    {
        foreach (string file in (string[])["BeginnersLuck/Models/Wemble/BeginnersLuckModel", "LuckyWheel/Wemble/LuckyWheelTotalConfig", "LuckyClaw/Wemble/TotalLuckyClawConfig"])
            shop.Check($"data/{file}.json", Faults);
    }

    public static IEnumerable<string> Faults(JsonNode config)
    {
        if (config["ms"] != null && !Entries(config["adah"]).Any()) yield return "it has no weekday: add one to \"adah\"";
        foreach (var prizes in Entries(config["popupConfigs"]).Select(spin => Entries(spin["rewardItemAndChance"]).ToArray()))
        {
            if (prizes.Length != WheelSlots) yield return $"a spin has {prizes.Length} prizes: give it {WheelSlots}";
            if (!prizes.Any(prize => (double?)prize["Chance"] > 0)) yield return "a spin can draw nothing: give a prize a \"Chance\" above 0";
        }
        foreach (var balls in Entries(config["luckyClawConfigs"]).SelectMany(claw => Entries(claw["rewards"])).Select(stage => Entries(stage["rewards"]).ToArray()))
        {
            if (!balls.Any(ball => (double?)ball["chance"] > 0)) yield return "a stage can draw nothing: give a ball a \"chance\" above 0";
            if (!balls.Any(ball => (bool?)ball["isSpecial"] == true)) yield return "a stage has no special ball: give one \"isSpecial\": true";
        }
    }
}
