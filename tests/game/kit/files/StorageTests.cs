/*
 * Writes a small encrypted catalogue through one Storage and reads it through a second, so the
 * checks see what went through the file. The null and the DebugOnly entry are gone after reading,
 * and the default is chosen among what is left. Entry carries its flags through Serialize, without
 * which neither rule would have anything to go on.
 */
using Zentro;

namespace Gemtide.Game.Tests.Kit;

public sealed class StorageTests
{
    [Fact]
    public void A_catalogue_drops_what_is_meant_for_another_build_and_prefers_the_flagged_default()
    {
        using var host = new TestHost();
        var written = new Storage<Entry>("Things", TextCatalog.Persistent, encrypted: true);
        written.items.AddRange(
        [
            new() { ID = "first" },
            null!,
            new() { ID = "debug", storageElementFlags = StorageElementFlags.DebugOnly | StorageElementFlags.DefaultElement },
            new() { ID = "release", storageElementFlags = StorageElementFlags.ReleaseOnly | StorageElementFlags.DefaultElement },
        ]);
        written.Apply();

        var read = new Storage<Entry>("Things", TextCatalog.Persistent, encrypted: true);
        Assert.Equal(["first", "release"], read.Select(entry => entry.ID));
        // The flagged entry wins over the first in the list; once the filter hides it, the first
        // one is taken.
        Assert.Equal("release", read.GetDefault<Entry>()?.ID);
        read.SetLoadFilter(entry => entry.ID != "release");
        Assert.Equal("first", read.GetDefault<Entry>()?.ID);
        Assert.Throws<InvalidOperationException>(() => TextData.SaveText("x", "x", TextCatalog.StreamingAssets));
    }

    sealed class Entry : ISerializableID, IStorageElementExtraData
    {
        public string ID { get; set; } = "";
        public StorageElementFlags storageElementFlags { get; set; }

        public void Serialize(Writer writer)
        {
            writer.Write("ID", ID);
            writer.Write("flags", storageElementFlags);
        }

        public void Deserialize(Reader reader) =>
            (ID, storageElementFlags) = (reader.Read<string>("ID")!, reader.Read<StorageElementFlags>("flags"));
    }
}
