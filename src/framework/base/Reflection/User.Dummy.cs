namespace KXFrameWork.Common.User;

/// <summary>Keeps the namespace for programs that name it.</summary>
public class Dummy;
