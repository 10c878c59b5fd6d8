using System.Reflection;
using Wemble.Inventory;
using Wemble.LocalServices;
using Wemble.Stage;

namespace Wemble.Tests.Online;

/// <summary>
/// Each stored value must be part of the cloud save, unless its feature excludes it. If a new value fails here, see
/// <see cref="CloudSockets.ExcludeFromCloudSave"/>.
/// </summary>
public sealed class GardenTests : InFolder
{
    readonly World world = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc));

    [Fact]
    public void EachStoredValueIsInTheCloudSaveOrExcludedFromIt()
    {
        Dictionary<string, object> saved = [];
        string[] neitherSavedNorExcluded = [];
        string payload = "";
        Play(run =>
        {
            run.WithServer(world);
            FillTheSave();
            var prefs = run.Get<Prefs>();
            saved = Values(prefs);
            var cloud = run.Get<CloudSockets>();
            neitherSavedNorExcluded = [.. prefs.Protected.Names.Where(name => !cloud.IsExcludedFromCloudSave(name))];
            payload = MainContainer.SaveSystemManager.Marshals().BackupGameData().GetAwaiter().GetResult();
        });
        Assert.True(saved.Count > 300, $"Only {saved.Count} values were found to fill the save with.");
        Assert.Empty(neitherSavedNorExcluded);

        using var fresh = new OnlineGame(data: Path.Combine(folder, "second"));
        var own = Values(fresh.Run.Get<Prefs>());
        fresh.Await(MainContainer.SaveSystemManager.Marshals().RestoreGameData(payload));
        var restored = Values(fresh.Run.Get<Prefs>());
        var sockets = fresh.Run.Get<CloudSockets>();
        string[] wrong = [.. saved.Keys.Union(restored.Keys).Union(own.Keys).Where(name =>
            !Equals(restored.GetValueOrDefault(name), (sockets.IsExcludedFromCloudSave(name.Split(':')[1]) ? own : saved)
                .GetValueOrDefault(name)))];
        Assert.Empty(wrong);
    }

    static Dictionary<string, object> Values(Prefs prefs) =>
        new[] { ("plain", (ValueStore)prefs),
            ("encrypted", prefs.Encrypted) }.SelectMany(store =>
            store.Item2.Names.Select(name => ($"{store.Item1}:{name}", store.Item2.ValueOf(name)!))).ToDictionary();

    /// <summary>Sets all properties of the classes for stored values, and all keys that the game's classes name.</summary>
    static void FillTheSave()
    {
        var types = typeof(Game).Assembly.GetTypes();
        foreach (var type in types.Where(type => type.Name.EndsWith("Pref", StringComparison.Ordinal)
            || type.Name.EndsWith("Prefs", StringComparison.Ordinal))) SetAll(type, null);
        SetAll(typeof(MetaInventory), MainContainer.MetaInventory);
        MainContainer.OwedRewards.Owe(null, new RewardItem(RewardType.Star, 1));
        var prefs = Run.Current.Get<Prefs>();
        var keys = types.SelectMany(type => type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Where(field => field.IsLiteral
                && field.Name.EndsWith("Key", StringComparison.Ordinal)).Select(field => field.GetRawConstantValue()).OfType<string>();
        foreach (string key in keys.Where(key => !prefs.Has(key) && !prefs.Encrypted.Has(key) && !prefs.Protected.Has(key)))
            prefs.Set(key, 3);
    }

    static void SetAll(Type type, object? of)
    {
        foreach (var property in type.GetProperties(BindingFlags.Static | BindingFlags.Instance | BindingFlags.Public)
            .Where(property => property.SetMethod?.IsStatic == (of == null)))
            if (Sample(property.PropertyType) is { } value) property.SetValue(of, value);
    }

    static object? Sample(Type type) =>
        type == typeof(int) ? 3 : type == typeof(bool) ? true : type == typeof(string) ? "text" : type == typeof(float) ? 1f
        : (Nullable.GetUnderlyingType(type) ?? type) == typeof(DateTimeOffset) ? Run.Current.Clock.Utc : null;

    public override void Dispose()
    {
        world.Dispose();
        base.Dispose();
    }
}
