using System.Collections;

namespace Tavrin.Base.Utility.Statics;

public static class OtherUtilities
{
    /// <summary>Creates an empty list for elements of the same type as this value.</summary>
    public static IList CreateDynamicListFrom(object value) =>
        (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(value.GetType()))!;
}
