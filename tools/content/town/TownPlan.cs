/*
 * Turns the town's JSON into records; a JsonException is reported as a mistake and gives null, on
 * which TownStep.Build stops before it paints.
 */
using System.Text.Json;

namespace Wemble.ContentBuilder;

/// <summary>What of the garden town never changes: its ground, and what stands behind the old walls.</summary>
sealed record TownGround(int[][] Paths, TownChannel[] Channels);

/// <summary>
/// Pieces lie one tile apart from X and Y, along x if File ends in "-x", otherwise along y.
/// </summary>
sealed record TownChannel(string File, double X, double Y, int Pieces);

sealed record TownPlan(TownThing[] Elements);

sealed record TownThing(string File, double X, double Y, string State, string Layer = "", double Scale = 1, double Depth = 0);

static class TownFiles
{
    static readonly JsonSerializerOptions json = new() { ReadCommentHandling = JsonCommentHandling.Skip };

    public static T? Read<T>(Workshop shop, string file) where T : class
    {
        try { return JsonSerializer.Deserialize<T>(shop.Read(file), json); }
        catch (JsonException e)
        {
            // LineNumber counts from zero: 4 is reported as 5, and null as 1.
            shop.Mistake(file, (int)(e.LineNumber ?? 0) + 1, e.Message);
            return null;
        }
    }
}
