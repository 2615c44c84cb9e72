namespace KXFrameWork.Interface.IOC;

/// <summary>Marks a class whose slot makes the instance itself when nothing was bound.</summary>
public interface ISoloAutoCreate : ISolo;
