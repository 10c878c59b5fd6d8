using Wemble.Ui;

namespace Wemble.Map;

/// <summary>On the map's scene: lends the spawn effect its bursts.</summary>
/// <param name="populate">Throws one burst for each entry, in the space of that object.</param>
public sealed class SpawnEffectActionFiller(Action<SceneObject, List<SpawnEffectConfig>> populate) : Component
{
    readonly IEngineSpawnEffectService effects = MapServices.Current.SpawnEffect;

    protected override void Started() => effects.PlaySpawnAnimation = Play;
    protected override void Destroyed() => effects.PlaySpawnAnimation -= Play;

    void Play(SceneObject parent, List<SpawnEffectConfig> configs)
    {
        PlindoAudio.Play(AudioLibrary.CREATING);
        populate(parent, configs);
    }
}
