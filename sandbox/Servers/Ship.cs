namespace Zq.Sandbox.Servers;

public sealed class Ship;
