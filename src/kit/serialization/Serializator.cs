using System.Collections.Concurrent;
using System.Text;
using Zentro.Utilities;

namespace Zentro;

/// <summary>Converts values to text and back. Each type of value is converted by the <see cref="IValuePacker"/> that suits it.</summary>
public static class Serializator
{
    static readonly IValuePacker[] packers = CreatePackers();
    static readonly ConcurrentDictionary<Type, IValuePacker> packersCached = new();

    public static string ToTextData(object value)
    {
        var builder = new StringBuilder();
        var writer = new Writer(builder);
        GetPacker(value)?.Pack(null, value, writer);
        return builder.ToString();
    }

    public static string ToRaw(this ISerializable? serializable) => serializable is null ? "" : ToTextData(serializable);

    /// <summary>Fills an existing object. The class name in the text is ignored.</summary>
    public static void FromTextData(ISerializable serializable, string? textData)
    {
        if (!textData.IsNullOrEmpty())
            serializable.Deserialize(new Reader(textData));
    }

    /// <summary>
    /// Creates an object of the class that the text names. <paramref name="setup"/> is called before the object is filled.
    /// </summary>
    public static S? FromTextData<S>(string textData, Action<S>? setup = null) where S : ISerializable
    {
        var read = new Reader(textData).ReadSerializable(created =>
        {
            if (created is S wanted)
                setup?.Invoke(wanted);
        });
        return read is null ? default : (S)read;
    }

    public static IValuePacker? GetPacker(object obj)
    {
        var type = obj?.GetType() ?? throw new NullReferenceException(nameof(obj));
        if (packersCached.TryGetValue(type, out var cached))
            return cached;
        foreach (var packer in packers)
        {
            if (packer.IsSuitable(obj))
                return packersCached[type] = packer;
        }
        return null;
    }

    public static IValuePacker? GetPacker<T>() => PackerOf<T>.Any;

    static IValuePacker[] CreatePackers()
    {
        // The order matters, because the first packer that accepts a value is used. For example, SerializablePacker comes before
        // ListPacker, because a serializable class can also be a list.
        IValuePacker[] ordered =
        [
            new SerializablePacker(), new IntPacker(), new BytePacker(), new LongPacker(), new FloatPacker(), new StringPacker(),
            new BoolPacker(), new DictionaryPacker(), new ListPacker(), new ZRandomPacker(), new EnumPacker(), new DateTimePacker(),
            new TimeSpanPacker(), new GradientPacker(), new IntRangePacker(), new FloatRangePacker(), new ColorRangePacker(),
            new Vector2Packer(), new Vector3Packer(), new QuaternionPacker(), new Int2Packer(), new EngineColorPacker(),
        ];
        var others = Utils.FindInheritorTypes<IValuePacker>(exclude: true, wholeApplication: true)
            .Where(type => type.IsInstanceReadyType() && !type.ContainsGenericParameters)
            .Except(ordered.Select(packer => packer.GetType()))
            .Select(type => (IValuePacker)Activator.CreateInstance(type, nonPublic: true)!);
        return [.. ordered, .. others];
    }

    internal static class PackerOf<T>
    {
        public static readonly IValuePacker? Any = Array.Find(packers, packer => packer.IsSuitable<T>());
        public static readonly ValuePacker<T>? Exact = Any as ValuePacker<T>;
    }
}
