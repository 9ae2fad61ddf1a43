namespace Borvane.Network;

/// <summary>
/// The networked scenes that a client is in, a bit for each. The first bit stands for objects that belong to none; everybody
/// has those.
/// </summary>
internal sealed class Presence
{
    private uint invited = 1;

    /// <summary>Those whose objects it has.</summary>
    public uint Present { get; private set; }

    /// <summary>Those whose objects it gets with the next batch.</summary>
    public uint Joining { get; private set; }

    public bool Includes(uint group) => ((Present | Joining) & group) != 0;

    /// <summary>False when it is there already, or on its way.</summary>
    public bool Invite(uint group)
    {
        if (((invited | Present | Joining) & group) != 0)
            return false;

        invited |= group;
        return true;
    }

    /// <summary>False when nobody invited it.</summary>
    public bool Join(uint group)
    {
        if ((invited & group) == 0)
            return false;

        invited &= ~group;
        Joining |= group;
        return true;
    }

    /// <summary>False when it was not there.</summary>
    public bool Leave(uint group)
    {
        var wasThere = Includes(group);
        invited &= ~group;
        Present &= ~group;
        Joining &= ~group;
        return wasThere;
    }

    /// <summary>It was sent everything that it joined for.</summary>
    public void Settle()
    {
        Present = Present | Joining;
        Joining = 0;
    }
}
