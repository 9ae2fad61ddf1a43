namespace Borvane.Engine;

/// <summary>
/// Says which way to go to a destination. It only steers: whoever moves the object reads <see cref="DesiredVelocity"/> and
/// tells the agent each frame where it has got to.
/// </summary>
public sealed class NavigationAgent : Component
{
    /// <summary>
    /// It stands on the mesh if that is no farther away: walls push those who walk a little off it, and a leap may end in a nook
    /// that no path leads into.
    /// </summary>
    private const float Reach = 2;

    /// <summary>A turn of the path is taken from here on.</summary>
    private const float Turn = 0.1f;

    /// <summary>Pushed farther off its path than this, it looks for a new one.</summary>
    private const float Stray = 0.4f;

    private readonly List<Vector3> path = [];
    private Vector3 position;

    /// <summary>Where it was on the mesh last.</summary>
    private Vector3 foothold;
    private int next;

    /// <summary>It goes straight to where it is sent, over all that stands between.</summary>
    public bool Flies { get; init; }

    /// <summary>Metres a second.</summary>
    public float Speed { get; set; } = 3.5f;

    /// <summary>How it really moves; for those who ask, it steers nothing.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Where those who move it want to stop, as a remaining distance.</summary>
    public float StoppingDistance { get; set; }

    /// <summary>Where it has got to.</summary>
    public Vector3 NextPosition
    {
        get => position;
        set
        {
            position = value;
            Follow();
        }
    }

    /// <summary>Where it was sent, or the nearest point of the mesh.</summary>
    public Vector3 Destination { get; private set; }

    public bool IsOnMesh => IsActiveAndEnabled && World.Navigation?.NearestPoint(position, Reach, out _) == true;

    public bool HasPath => path.Count > 0;

    /// <summary>Never: a path is ready within the call that asks for it.</summary>
    public bool IsPathPending => false;

    /// <summary>Metres along the path; 0 without one.</summary>
    public float RemainingDistance
    {
        get
        {
            if (!HasPath)
                return 0;

            var distance = (path[next] - position).Flat().Length();
            for (var i = next + 1; i < path.Count; i++)
                distance += Vector3.Distance(path[i - 1], path[i]);

            return distance;
        }
    }

    /// <summary>Towards the next turn of the path, with the agent's speed; zero without one.</summary>
    public Vector3 DesiredVelocity => HasPath ? (path[next] - position).Flat().Unit() * Speed : Vector3.Zero;

    /// <summary>Finds a path. False when the agent is off or off the mesh, or when there is no mesh to be sent to.</summary>
    public bool SetDestination(Vector3 destination)
    {
        if (Flies && IsActiveAndEnabled)
        {
            Destination = destination;
            return FindPath();
        }

        if (!IsOnMesh || !World.Navigation!.NearestPoint(destination, float.PositiveInfinity, out var nearest))
            return false;

        Destination = nearest;
        return FindPath();
    }

    public void ClearPath()
    {
        path.Clear();
        next = 0;
    }

    protected override void Enabled() => position = foothold = Object.Position;

    protected override void Disabled() => ClearPath();

    private bool FindPath()
    {
        // The path begins where the agent stands.
        next = 1;
        if (Flies)
        {
            path.Clear();
            path.AddRange([position, Destination with { Y = position.Y }]);
            return true;
        }

        if (World.Navigation?.FindPath(position, Destination, path) != true)
        {
            ClearPath();
            return false;
        }

        if ((path[0] - position).Flat().Length() <= Stray)
        {
            foothold = path[0];
            return true;
        }

        // The nearest point of the mesh may lie behind a wall: out of a nook it goes the way it came.
        World.Navigation.FindPath(foothold, Destination, path);
        path.Insert(0, position);
        return true;
    }

    private void Follow()
    {
        if (!HasPath)
            return;

        while (next < path.Count - 1 && HasTurned())
            next++;

        if (DistanceToPath() > Stray)
            FindPath();
    }

    /// <summary>Whether the next turn lies behind it, or so near that it counts as reached.</summary>
    private bool HasTurned()
    {
        var corner = path[next];
        var away = (position - corner).Flat();
        return away.Length() < Turn || Vector3.Dot(away, (corner - path[next - 1]).Unit() + (path[next + 1] - corner).Unit()) > 0;
    }

    private float DistanceToPath() => (position - position.ClosestOnLine(path[next - 1], path[next])).Flat().Length();
}
