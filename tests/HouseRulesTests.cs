using System.Reflection;
using System.Runtime.CompilerServices;

namespace Wemble.Tests;

/// <summary>State belongs to the run: only so do simulated games run side by side and tests start fresh.</summary>
public class HouseRulesTests
{
    // The thread's run itself, and the count of types that have got a number, which all runs share.
    static readonly string[] allowed = ["Run.current", "Run.typeCount"];

    static readonly Type[] fillable = [typeof(List<>), typeof(Dictionary<,>), typeof(HashSet<>), typeof(SortedDictionary<,>)];

    [Fact]
    public void NoStaticFieldCanChange()
    {
        var types = new[] { typeof(Run).Assembly, typeof(Game).Assembly }.SelectMany(a => a.GetTypes())
            .Where(t => !t.Name.Contains('<') && !t.IsDefined(typeof(CompilerGeneratedAttribute)));
        var found = from type in types
                    from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                    where !field.IsLiteral && (!field.IsInitOnly || IsFillable(field.FieldType))
                    select $"{type.Name}.{field.Name}";
        Assert.Empty(found.Except(allowed));
    }

    /// <summary>A collection that can grow: fixed tables are frozen ones or arrays, caches by type are concurrent.</summary>
    static bool IsFillable(Type type) => type.IsGenericType && fillable.Contains(type.GetGenericTypeDefinition());
}
