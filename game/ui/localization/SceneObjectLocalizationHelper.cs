namespace Wemble.Ui;

/// <summary>Makes a child object from the template for the player's language.</summary>
/// <param name="made">Called with each object that is made.</param>
/// <param name="addresses">The template for each language.</param>
public sealed class SceneObjectLocalizationHelper(Action<SceneObject>? made, params MatchedAddresses[] addresses) : Component
{
    readonly List<SceneObject> instances = [];

    protected override void Created() => LocalizeSceneObject();

    /// <summary>Makes a child from each registered template that is meant for the player's language.</summary>
    void LocalizeSceneObject()
    {
        string language = Run.Get<Localization>().Language;
        foreach (var template in addresses)
        {
            if (template.languageName != language) continue;
            if (!Run.Get<Templates>().Has(template.address)) continue;
            var instance = Run.Get<Templates>().Make(template.address, Object);
            made?.Invoke(instance);
            instances.Add(instance);
        }
    }

    /// <summary>Makes the object again, after the language has changed.</summary>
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
