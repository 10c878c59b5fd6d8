using System.Reflection;
using System.Text.Json.Serialization;
using Wemble.Foundation.Serialization;

namespace Wemble.Map;

/// <summary>
/// Saves and loads the elements' state, one stored text for each element. Requests are handled in the next physics step, after earlier
/// changes such as moves. Saved values reach the disk with the next flush. Nothing happens for elements without a row.
/// </summary>
public interface IMapDatabaseService : IFundamentalService
{
    void SaveAllDbComponentsToDatabase(string element);
    void SaveToDatabase(string element, Type[] databaseComponents);

    /// <summary>
    /// Saves all of the element's state at once and doesn't wait for the next physics step. Use it if other values must reach the disk in
    /// the same flush. An unfinished move is saved as it is, and continues after the next load.
    /// </summary>
    void SaveNow(string element);

    void LoadAllDbComponentsFromDatabase(string element);
    void LoadFromDatabase(string element, Type[] databaseComponents);
    bool AreAllEntitiesLoaded();
    void DeleteAllDataFromDatabase(string element);
}

/// <summary>
/// A component that is saved. SAVE: the short names below and the fields of each type are stored and must not change. A saved text can
/// create only objects of these six types.
/// </summary>
[JsonDerivedType(typeof(AnimationComponent), nameof(SerializationKey.A))]
[JsonDerivedType(typeof(ClaimComponent), nameof(SerializationKey.Cl))]
[JsonDerivedType(typeof(MovementComponent), nameof(SerializationKey.M))]
[JsonDerivedType(typeof(RotationComponent), nameof(SerializationKey.R))]
[JsonDerivedType(typeof(VariationComponent), nameof(SerializationKey.V))]
[JsonDerivedType(typeof(VisibilityComponent), nameof(SerializationKey.Vi))]
public interface IDatabaseComponent : IComponent;

public sealed record DatabaseConfig(string mapElementConfig, string prefKey, string typeOfSerialization = nameof(IBinarySerialization))
{
    /// <summary>The format in which the element's state is stored. The table names it with or without its namespace.</summary>
    internal Type SerializationType => typeOfSerialization.EndsWith(nameof(IJsonSerialization), StringComparison.Ordinal)
        ? typeof(IJsonSerialization) : typeof(IBinarySerialization);
}

public sealed class DatabaseRepository : MapFeatureRepository<DatabaseConfig>
{
    public List<DatabaseConfig> databaseConfig = [];

    protected override IEnumerable<(string, DatabaseConfig)> Rows() => databaseConfig.Select(row => (row.mapElementConfig, row));
}

/// <summary>A request to save an element.</summary>
public sealed class SaveComponent : MapComponent
{
    public Type[] ComponentsToSave = [];
}

/// <summary>A request to load an element.</summary>
public sealed class LoadComponent : MapComponent
{
    public Type[] ComponentsToLoad = [];
    public bool IsLoadDone;
}

/// <summary>A request to delete what is stored of an element.</summary>
public sealed class DeleteComponent : MapComponent;

public sealed class MapDatabaseService(MapWorld world) : MapFeatureService<DatabaseRepository>(world), IMapDatabaseService
{
    readonly SerializationService serializer = new();

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static Type[] AllComponentTypes =>
    [
        typeof(AnimationComponent), typeof(ClaimComponent), typeof(MovementComponent), typeof(RotationComponent),
        typeof(VariationComponent), typeof(VisibilityComponent),
    ];

    public override IReadOnlyList<SystemKind> Systems =>
    [
        SystemFrom(() => new DatabaseSaveSystem(this)),
        SystemFrom(() => new DatabaseLoadSystem(this)),
        SystemFrom(() => new DatabaseDeleteSystem(this)),
    ];

    protected override void AddComponents()
    {
        World.AddToListed<SaveComponent>(Repository);
        World.AddToListed<LoadComponent>(Repository);
        World.AddToListed<DeleteComponent>(Repository);
    }

    public void SaveAllDbComponentsToDatabase(string element) => SaveToDatabase(element, AllComponentTypes);

    public void SaveToDatabase(string element, Type[] databaseComponents)
    {
        if (Repository.Contains(element)) World.GetAndMarkChanged<SaveComponent>(element).ComponentsToSave = databaseComponents;
    }

    public void SaveNow(string element)
    {
        if (Repository.Contains(element)) Save(World[element], AllComponentTypes);
    }

    public void LoadAllDbComponentsFromDatabase(string element) => LoadFromDatabase(element, AllComponentTypes);

    public void LoadFromDatabase(string element, Type[] databaseComponents)
    {
        if (!Repository.Contains(element)) return;
        var request = World.GetAndMarkChanged<LoadComponent>(element);
        request.ComponentsToLoad = databaseComponents;
        request.IsLoadDone = false;
    }

    /// <summary>Elements that aren't stored, and so have no <see cref="LoadComponent"/>, count as loaded.</summary>
    public bool AreAllEntitiesLoaded() => World.All.All(entity => World.Find<LoadComponent>(entity)?.IsLoadDone ?? true);

    public void DeleteAllDataFromDatabase(string element)
    {
        if (Repository.Contains(element)) World.MarkChanged<DeleteComponent>(World[element]);
    }

    DatabaseConfig RowOf(Entity entity) => Repository.GetConfigFromFeatureRepository(entity.Name);

    Dictionary<Type, IDatabaseComponent> ComponentsOf(Entity entity, Type[] types) =>
        World.AllOf<IDatabaseComponent>(entity)
            .Where(component => types.Contains(component.GetType()))
            .ToDictionary(component => component.GetType());

    void Save(Entity entity, Type[] types)
    {
        var row = RowOf(entity);
        string? text = serializer.Serialize(row.SerializationType, ComponentsOf(entity, types));
        if (text != null) Prefs.Set(row.prefKey, text);
        else Run.Current.Note($"The state of '{entity.Name}' can't be written: what was stored before stays.");
    }

    /// <summary>Copies the stored fields into the element's components. Components that aren't stored keep their values.</summary>
    void Load(Entity entity, Type[] types)
    {
        var row = RowOf(entity);
        string text = Prefs.Text(row.prefKey);
        var stored = text == "" ? null : serializer.Deserialize<Dictionary<Type, IDatabaseComponent>>(row.SerializationType, text);
        foreach (var (type, component) in ComponentsOf(entity, types))
        {
            World.MarkChanged(type, entity);  // so that the map shows the component's state
            var storedComponent = stored?.GetValueOrDefault(type);
            if (storedComponent == null) continue;
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
                field.SetValue(component, field.GetValue(storedComponent));
        }
    }

    sealed class DatabaseSaveSystem(MapDatabaseService service) : MapSystem(service.World, typeof(SaveComponent))
    {
        public override void Update(Entity entity) => service.Save(entity, World.Get<SaveComponent>(entity).ComponentsToSave);
    }

    sealed class DatabaseLoadSystem(MapDatabaseService service) : MapSystem(service.World, typeof(LoadComponent))
    {
        public override void Update(Entity entity)
        {
            var request = World.Get<LoadComponent>(entity);
            request.IsLoadDone = true;  // set before loading, because the map would wait forever if the load failed
            service.Load(entity, request.ComponentsToLoad);
        }
    }

    sealed class DatabaseDeleteSystem(MapDatabaseService service) : MapSystem(service.World, typeof(DeleteComponent))
    {
        public override void Update(Entity entity) => Prefs.Delete(service.RowOf(entity).prefKey);
    }
}
