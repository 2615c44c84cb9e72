using KXFrameWork.Component;

namespace KXFrameWork.ConfigTable;

/// <summary>Keeps the updater of the project that the editor works on.</summary>
public sealed class XMLBDUpdaterHolderEditor : AbsXMLBDUpdaterHolder<IBeanDictContextEditor>;
