namespace Wemble.Foundation;

/// <summary>A component for a scene whose entity systems are updated only while the scene is open.</summary>
public sealed class SystemUpdateHandler : Component
{
    readonly ISystemsUpdateManagementService updates = DependencyInjector.Instance!.GetDependency<ISystemsUpdateManagementService>()!;

    protected override void Created() => updates.ResumeUpdatingSystems();
    protected override void Destroyed() => updates.PauseUpdatingSystems();
}
