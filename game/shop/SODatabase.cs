using Wemble.Host;

namespace Wemble.Shop;

/// <summary>Special offers as the server sent them, by their ids. SAVE: the prefix.</summary>
public static class SODatabase
{
    const string ModelKey = "SOModelSaveKey", ModelFolder = "data/SpecialOffers/Models";

    static Prefs Prefs => Run.Current.Get<Prefs>();

    /// <summary>An offer that ships with the game: the server's version of it goes first.</summary>
    public sealed record SOModel(string id);

    public static void SaveSpecialOfferModel(string id, string json)
    {
        Prefs.Set(ModelKey + id, json);
        Prefs.Save();
    }

    /// <summary>Those of the offers that ship with the game.</summary>
    public static void DeleteSpecialOfferModels()
    {
        foreach (var model in Run.Current.Get<Assets>().LoadAll<SOModel>(ModelFolder)) Prefs.Delete(ModelKey + model.id);
    }
}
