using System.Xml.Serialization;

namespace Scripts.GameMap;

/// <summary>Something whose place can be written down, and given back.</summary>
public sealed class K7SceneObject : Component
{
    private Vector3 _spawnPos;
    private Quaternion _spawnRot;

    protected override void OnWake() => (_spawnPos, _spawnRot) = (Transform.Position, Transform.Rotation);

    /// <summary>Puts it where the text says; without one, where it was at first.</summary>
    public void Load(string? content)
    {
        using var guard = new CharacterMoveHelper(Owner);
        if (string.IsNullOrEmpty(content))
            (Transform.Position, Transform.Rotation) = (_spawnPos, _spawnRot);
        else if (KXCommonToolsShared.DeserializeXML<K7SceneObjectData>(content) is { } place)
            Transform.Position = new(place.X, place.Y, place.Z);
    }

    public string Save()
    {
        var place = Transform.Position;
        return KXCommonToolsShared.SerializeXML(new K7SceneObjectData { X = place.x, Y = place.y, Z = place.z });
    }

    public void Reset() => Load(null);
}

public sealed class K7SceneObjectData
{
    [XmlAttribute] public float X { get; set; }
    [XmlAttribute] public float Y { get; set; }
    [XmlAttribute] public float Z { get; set; }
}
