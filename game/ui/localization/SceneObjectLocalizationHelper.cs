namespace Wemble.Ui;

/// <summary>Makes the object that the player's language has at this place.</summary>
/// <param name="made">Told of each: whoever leads the map's people has to know them.</param>
public sealed class SceneObjectLocalizationHelper(Action<SceneObject>? made, params MatchedAddresses[] addresses) : Component
{
    readonly List<SceneObject> instances = [];

    protected override void Created() => LocalizeSceneObject();

    void LocalizeSceneObject()
    {
        string language = Run.Get<Localization>().Language;
        foreach (var match in addresses)
        {
            if (match.languageName != language || !Run.Get<Templates>().Has(match.address)) continue;
            var instance = Run.Get<Templates>().Make(match.address, Object);
            made?.Invoke(instance);
            instances.Add(instance);
        }
    }

    /// <summary>Anew, after the language has changed.</summary>
    public void DoShow()
    {
        DoHide();
        LocalizeSceneObject();
    }

    public void DoHide()
    {
        foreach (var instance in instances) instance.DestroyNow();
        instances.Clear();
    }
}
