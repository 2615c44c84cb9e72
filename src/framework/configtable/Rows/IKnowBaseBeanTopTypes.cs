namespace KXFrameWork.Interface.IOC;

public interface IKnowBaseBeanTopTypes
{
    /// <summary>The types that are elements of an XML file, by the name in their XmlType.</summary>
    IEnumerable<Type> GetBaseBeanTopTypes();
}
