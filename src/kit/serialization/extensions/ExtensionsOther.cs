using System.Reflection;
using System.Runtime.CompilerServices;

namespace Zentro;

public static class ExtensionsOther
{
    const BindingFlags OwnInstanceMembers =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static bool InRange(this int value, int min, int max) => min <= value && value <= max;

    public static bool InRange(this float value, float min, float max) => min <= value && value <= max;

    public static bool OverlapFlag<E>(this E original, E mask) where E : struct, Enum => (Bits(original) & Bits(mask)) != 0;

    public static E With<E>(this E original, E mask) where E : struct, Enum => Flags<E>(Bits(original) | Bits(mask));

    public static E Without<E>(this E original, E mask) where E : struct, Enum => Flags<E>(Bits(original) & ~Bits(mask));

    /// <summary>Returns the instance members of a type and its base classes, including private ones.</summary>
    public static IEnumerable<M> GetMembersDeep<M>(this Type? type) where M : MemberInfo
    {
        for (; type != null; type = type.BaseType)
        {
            foreach (var member in type.GetMembers(OwnInstanceMembers).OfType<M>())
                yield return member;
        }
    }

    public static M? GetMemberDeep<M>(this Type? type, string name) where M : MemberInfo =>
        type.GetMembersDeep<M>().FirstOrDefault(member => member.Name == name);

    // Flags are tested in every frame, so enums of the usual 32 bits are converted without boxing.
    static int Bits<E>(E flags) where E : struct, Enum =>
        Unsafe.SizeOf<E>() == sizeof(int) ? Unsafe.BitCast<E, int>(flags) : Convert.ToInt32(flags);

    static E Flags<E>(int bits) where E : struct, Enum =>
        Unsafe.SizeOf<E>() == sizeof(int) ? Unsafe.BitCast<int, E>(bits) : (E)Enum.ToObject(typeof(E), bits);
}

public static class Enumerator
{
    /// <summary>Counts from <paramref name="start"/> to <paramref name="end"/>, which is included.</summary>
    public static IEnumerable<int> For(int start, int end, int step = 1)
    {
        for (var value = start; value <= end; value += step)
            yield return value;
    }
}
