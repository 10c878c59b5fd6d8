using System.Numerics;
using System.Text.Json.Serialization;
using Wemble.Foundation.Serialization;

namespace Wemble.Map;

/// <summary>
/// Turns elements at a fixed speed. Rotations are given as three angles, see <see cref="Facing"/>. Elements without a row never turn.
/// </summary>
public interface IRotationService : IFundamentalService
{
    void StartRotate(string element, Vector3 startAngles, Vector3 endAngles, float speedModifier);
    void StopRotation(string element);
    Vector3 GetCurrentRotation(string element);

    /// <returns>True if the element doesn't turn.</returns>
    bool DoesEntityInert(string element);
}

/// <summary>How an element turns.</summary>
/// <param name="rotateSpeed">The degrees by which the element turns in one physics step, if the speed modifier is 1.</param>
/// <param name="home">The element's rotation until it turns for the first time.</param>
public sealed record RepositoryConfig(string mapElementConfig, float rotateSpeed, Vector3 home = default);

public sealed class RotationRepository : MapFeatureRepository<RepositoryConfig>
{
    public List<RepositoryConfig> rotationConfigs = [];

    protected override IEnumerable<(string, RepositoryConfig)> Rows() => rotationConfigs.Select(row => (row.mapElementConfig, row));
}

public sealed class RotationComponent : MapComponent, IDatabaseComponent
{
    /// <summary>SAVE: always 0, but stored with the other values.</summary>
    public int Version { get; set; }

    /// <summary>The element's rotation. Null if it has never turned.</summary>
    [JsonConverter(typeof(StoredAsFormConverter<Quaternion>))]
    public Quaternion? CurrentAxis, EndAxis;

    /// <summary>The degrees in one physics step. It is 0 while the element doesn't turn.</summary>
    public float Omega;
}

public sealed class RotationService(MapWorld world) : MapFeatureService<RotationRepository>(world), IRotationService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new RotationLogicSystem(World))];

    protected override void AddComponents() => World.AddToListed<RotationComponent>(Repository);

    public void StartRotate(string element, Vector3 startAngles, Vector3 endAngles, float speedModifier)
    {
        if (!Repository.Contains(element)) return;
        var rotation = World.GetAndMarkChanged<RotationComponent>(element);
        rotation.CurrentAxis = Facing.ToQuaternion(startAngles);
        rotation.EndAxis = Facing.ToQuaternion(endAngles);
        rotation.Omega = Repository.GetConfigFromFeatureRepository(element).rotateSpeed * speedModifier;
    }

    public void StopRotation(string element)
    {
        if (!Repository.Contains(element)) return;
        var rotation = World.GetAndMarkChanged<RotationComponent>(element);
        rotation.EndAxis = rotation.CurrentAxis;
        rotation.Omega = 0;
    }

    public Vector3 GetCurrentRotation(string element)
    {
        if (!Repository.Contains(element)) return Facing.Right;  // the element never turns
        var currentRotation = World.Get<RotationComponent>(element).CurrentAxis;
        return Facing.ToAngles(currentRotation ?? Facing.ToQuaternion(Repository.GetConfigFromFeatureRepository(element).home));
    }

    public bool DoesEntityInert(string element) => !Repository.Contains(element) || World.Get<RotationComponent>(element).Omega == 0;

    sealed class RotationLogicSystem(MapWorld world) : MapSystem(world, typeof(RotationComponent))
    {
        /// <summary>Turns the element by one step towards its end rotation.</summary>
        public override void Update(Entity entity)
        {
            var component = World.Get<RotationComponent>(entity);
            var currentRotation = component.CurrentAxis.GetValueOrDefault();
            var endRotation = component.EndAxis.GetValueOrDefault();
            float remainingAngle = DegreesBetween(currentRotation, endRotation);
            float anglePerStep = component.Omega;

            bool isThere = remainingAngle == 0;
            bool isLastStep = remainingAngle < anglePerStep;
            if (isThere || isLastStep)
            {
                component.CurrentAxis = component.EndAxis;
                component.Omega = 0;
                return;
            }
            var nextRotation = Quaternion.Slerp(currentRotation, endRotation, anglePerStep / remainingAngle);
            component.CurrentAxis = Quaternion.Normalize(nextRotation);

            // Mark the element as changed, so that it keeps turning in the next step.
            World.MarkChanged<RotationComponent>(entity);
        }

        static float DegreesBetween(Quaternion a, Quaternion b)
        {
            float cosineOfHalfAngle = Math.Abs(Quaternion.Dot(a, b));
            if (a == b || cosineOfHalfAngle > .999999f) return 0;
            return float.RadiansToDegrees(2 * MathF.Acos(cosineOfHalfAngle));
        }
    }
}
