using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A place of the tower, with its floors.</summary>
[XmlType("InfiniteArea")]
public sealed class InfiniteAreaBean : BaseBean
{
    [XmlAttribute] public string? Id;
    [XmlAttribute] public string? ShowName;
    [XmlAttribute] public string? Desc;
    [XmlAttribute] public string? Icon;
    [XmlElement("InfiniteFloor"), NotForMods] public InfiniteFloorBean[]? Floors;

    public override string PK => Id!;

    public static InfiniteAreaBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<InfiniteAreaBean>(id);

    /// <summary>The floors of all areas.</summary>
    public static IEnumerable<InfiniteFloorBean> AllFloors() => ConfigTable.GetAll<InfiniteAreaBean>().SelectMany(static area => area.Floors ?? []);

    /// <summary>Floors are passed in the order of their ids. What doesn't exist lies beyond all of them.</summary>
    public static int GetFloorId(int areaId, int areaFloorId) =>
        Numbers.IsInt(Get(areaId.Text())?.GetFloorByAreaIndex(areaFloorId)?.Id, out var id) ? id : int.MaxValue;

    /// <param name="id">"3-2": the second floor of area 3.</param>
    public static InfiniteFloorBean? GetFloor(string id)
    {
        var parts = id.Split('-');
        var (area, floor) = (Numbers.Int(parts[0]), Numbers.Int(parts[1]));
        return Get(area.Text())?.GetFloorByAreaIndex(floor);
    }

    public InfiniteFloorBean? GetFloorByAreaIndex(int areaIndex) => Array.Find(Floors ?? [], floor => floor.AreaIndex == areaIndex);

    public InfiniteFloorBean? GetFloorByFloorId(string id) => Array.Find(Floors ?? [], floor => floor.Id == id);
}
