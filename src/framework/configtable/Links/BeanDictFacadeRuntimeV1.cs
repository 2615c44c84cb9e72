namespace KXFrameWork.ConfigTable;

/// <summary>Has nothing that could be called any more.</summary>
[KXService("ConfigTable")]
public static class BeanDictFacadeRuntimeV1;
