using System.Globalization;
using System.Text;

namespace Zentro;

/// <summary>
/// Writes the entries of one object as text, which <see cref="Reader"/> can read. For a nested object, <see cref="Subwriter"/> returns a
/// writer that appends to the same text. Dispose that writer before you write more entries of the outer object.
/// </summary>
public sealed class Writer : IDisposable
{
    readonly StringBuilder builder;
    bool comma;

    /// <param name="builder">The buffer to append to.</param>
    /// <param name="currentTabulation">The number of tabs before the lines of the outer writer, or -1 if there is no outer writer.</param>
    public Writer(StringBuilder builder, int currentTabulation = -1)
    {
        this.builder = builder;
        TabulationSize = currentTabulation + 1;
        if (TabulationSize > 0)
            builder.Append('{');
        Separate();
    }

    public int TabulationSize { get; }

    public Writer Subwriter() => new(builder, TabulationSize);

    public void Write<T>(string? key, T value)
    {
        // Passes numbers, vectors and other structs to their packer without boxing them.
        if (typeof(T).IsValueType && Serializator.PackerOf<T>.Exact is { } packer)
        {
            BeginEntry();
            packer.Pack(key, value, this);
        }
        else
        {
            Write(key, (object?)value);
        }
    }

    public void Write(string? key, object? value)
    {
        BeginEntry();
        if (value is null)
        {
            AddScreened(key);
            builder.Append(':');
        }
        else if (Serializator.GetPacker(value) is { } packer)
        {
            packer.Pack(key, value, this);
        }
        else
        {
            ZDebug.Log.Error($"\"{key}\" is not written: there is no packer for {value.GetType()}");
        }
    }

    public void AddScreened(object? value)
    {
        if (value is not null)
            AddQuoted(value as string ?? Convert.ToString(value, CultureInfo.InvariantCulture));
    }

    /// <summary>Adds the texts of all values inside one pair of quotes.</summary>
    public void AddScreenedFew(params object?[]? values)
    {
        if (values is { Length: > 0 })
            AddQuoted(values.Join());
    }

    public void Add(string text) => builder.Append(text);

    public void Dispose()
    {
        builder.Append('\n');
        if (TabulationSize > 0)
            builder.Append('\t', TabulationSize - 1).Append('}');
    }

    public override string ToString() => builder.ToString();

    internal void AddKey(string key)
    {
        AddQuoted(key);
        builder.Append(':');
    }

    /// <summary>Adds several numbers as one quoted text, such as "3x4", without allocating strings.</summary>
    internal void AddNumbers<N>(string? format, char separator, params ReadOnlySpan<N> numbers) where N : ISpanFormattable
    {
        Span<char> digits = stackalloc char[24];
        builder.Append('"');
        for (var i = 0; i < numbers.Length; i++)
        {
            if (i > 0)
                builder.Append(separator);
            numbers[i].TryFormat(digits, out var length, format, NumberFormatInfo.InvariantInfo);
            builder.Append(digits[..length]);
        }
        builder.Append('"');
    }

    internal void AddNumber<N>(N number, string? format = null) where N : ISpanFormattable => AddNumbers(format, default, number);

    internal void AddQuoted(ReadOnlySpan<char> text)
    {
        builder.Append('"');
        for (int special; (special = text.IndexOfAny('"', '\\')) >= 0; text = text[(special + 1)..])
            builder.Append(text[..special]).Append('\\').Append(text[special]);
        builder.Append(text).Append('"');
    }

    void BeginEntry()
    {
        if (comma)
        {
            builder.Append(',');
            Separate();
        }
        comma = true;
    }

    void Separate()
    {
        if (TabulationSize == 0)
            builder.Append(' ');
        else
            builder.Append('\n').Append('\t', TabulationSize);
    }
}
