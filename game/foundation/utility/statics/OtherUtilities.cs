using System.Collections;

namespace Tavrin.Base.Utility.Statics;

public static class OtherUtilities
{
    /// <summary>An empty list for things like this one.</summary>
    public static IList CreateDynamicListFrom(object value) => (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(value.GetType()))!;
}
