using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Connects the spawn effect service with the map's scene, for as long as the scene is open.</summary>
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
