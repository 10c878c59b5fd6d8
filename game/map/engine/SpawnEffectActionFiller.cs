using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Plays the effects of <see cref="IEngineSpawnEffectService"/>, with a sound, while the map's scene is open.</summary>
/// <param name="playParticles">Plays a particle effect for each entry, at places relative to the given object.</param>
public sealed class SpawnEffectActionFiller(Action<SceneObject, List<SpawnEffectConfig>> playParticles) : Component
{
    readonly IEngineSpawnEffectService service = MapServices.Current.SpawnEffect;

    protected override void Started() => service.PlaySpawnAnimation = Play;
    protected override void Destroyed() => service.PlaySpawnAnimation -= Play;

    void Play(SceneObject parent, List<SpawnEffectConfig> configs)
    {
        PlindoAudio.Play(AudioLibrary.CREATING);
        playParticles(parent, configs);
    }
}
