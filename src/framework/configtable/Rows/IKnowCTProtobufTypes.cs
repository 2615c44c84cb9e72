namespace KXFrameWork.Interface.IOC;

/// <summary>
/// The row types of the program, and the types that rows contain. Stored tables know a type by its place in the list: new
/// ones come at the end, and none ever leaves.
/// </summary>
public interface IKnowCTProtobufTypes
{
    IEnumerable<Type> GetBaseBeanAllTypesStrictlyOrdered();
    List<Type> GetBaseBeanAllTypesStrictlyOrderedNew();

    /// <summary>Stored tables have no hot fixes.</summary>
    bool DisableBeanHotFix { get; }
}

public interface IKnowBaseBeanTopTypes
{
    /// <summary>The types that are elements of an XML file, by the name in their XmlType.</summary>
    IEnumerable<Type> GetBaseBeanTopTypes();
}
