/*
 * Keeps two separate sets of data: keychains, which tell whether an access key is unlocked, and
 * item counts. AddKeychain replaces the keychain with the same ID and then reports its keys
 * through onAddAccess. A key stays unlocked while at least one keychain holds it, so removing one
 * pack leaves the keys that another pack also gives.
 */
namespace Zentro.Store;

/// <summary>
/// The access keys that the player has unlocked. They are grouped in keychains, one for each store pack that the player owns.
/// </summary>
public sealed class StoreData : GameData.Module
{
    public sealed class Keychain : ISerializableID
    {
        public string[] keys = [];

        public string ID { get; set; } = "";

        public void Serialize(Writer writer)
        {
            writer.Write("ID", ID);
            writer.Write("keys", keys);
        }

        public void Deserialize(Reader reader)
        {
            ID = reader.Read<string>("ID") ?? "";
            keys = [.. reader.ReadCollection<string>("keys").NotNull()];
        }
    }

    public static Action<string>? onAddAccess;

    readonly List<Keychain> keychains = [];
    readonly Dictionary<string, int> inventory = [];

    public bool HasAccess(string accessKey) => keychains.Exists(keychain => keychain.keys.Contains(accessKey));

    public bool HasKeychain(string ID) => keychains.Exists(keychain => keychain.ID == ID);

    /// <summary>
    /// This is the live list: adding or removing a keychain during a foreach over it makes the loop
    /// throw.
    /// </summary>
    public IEnumerable<Keychain> GetAllKeychains() => keychains;

    public IEnumerable<string> GetAllAccessKeys() => keychains.SelectMany(keychain => keychain.keys).Distinct();

    public void AddKeychain(string? ID, IEnumerable<string> keys)
    {
        if (string.IsNullOrEmpty(ID))
            return;

        // Removing the old keychain first keeps IDs unique. With an empty key list, nothing takes
        // its place.
        RemoveKeychain(ID);
        var keychain = new Keychain { ID = ID, keys = [.. keys] };
        if (keychain.keys.Length == 0)
            return;

        keychains.Add(keychain);
        // The keychain is already stored here, so a handler that calls HasAccess gets true. Keys
        // that the player had through another keychain are reported too.
        foreach (var key in keychain.keys)
            onAddAccess?.Invoke(key);
        SetDirty();
    }

    public void RemoveKeychain(string ID)
    {
        if (keychains.RemoveAll(keychain => keychain.ID == ID) > 0)
            SetDirty();
    }

    public int GetCount(string? itemID) => Math.Max(0, inventory.GetValueOrDefault(itemID ?? ""));

    public void AddItem(string? itemID, int count)
    {
        if (count == 0 || string.IsNullOrEmpty(itemID))
            return;

        // A negative count takes items away, and an entry below 1 is dropped: 3 and -5 give -2, so
        // GetCount returns 0 afterwards.
        if ((inventory[itemID] = GetCount(itemID) + count) < 1)
            inventory.Remove(itemID);
        SetDirty();
    }

    public void Clear() => keychains.Clear();

    public override void Serialize(Writer writer)
    {
        writer.Write("keychains", keychains);
        writer.Write("inventory", inventory);
    }

    public override void Deserialize(Reader reader)
    {
        keychains.Reuse(reader.ReadCollection<Keychain>("keychains").NotNull());
        inventory.Reuse(reader.ReadDictionary<int>("inventory"));
    }
}
