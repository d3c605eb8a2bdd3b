/*
 * Writes dictionaries and lists as nested blocks, passing each value back to the writer. These
 * packers only write: both unpack methods throw and point to ReadDictionary and ReadList instead.
 */
using System.Collections;

namespace Zentro;

public sealed class DictionaryPacker : ValuePacker<IDictionary>
{
    public override void PackValue(IDictionary value, Writer writer)
    {
        using var nested = writer.Subwriter();
        foreach (DictionaryEntry pair in value)
        {
            // An entry whose key isn't a string is left out without a message.
            if (pair.Key is string key)
                nested.Write(key, pair.Value);
        }
    }

    public override IDictionary UnpackValue(Reader.Entry entry, Type targetType) =>
        throw new NotSupportedException("Don't try to unpack IDictionary using this method. Use ReadDictionary");
}

public sealed class ListPacker : ValuePacker<IList>
{
    public override void PackValue(IList value, Writer writer)
    {
        using var nested = writer.Subwriter();
        // Items are written without a key, so only their order identifies them.
        for (var i = 0; i < value.Count; i++)
            nested.Write(null, value[i]);
    }

    public override IList UnpackValue(Reader.Entry entry, Type targetType) =>
        throw new NotSupportedException("Don't try to unpack IList using this method. Use ReadList");
}
