#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A parameter of a contract's function, or a member of a tuple.
struct AbiParameter {
    std::string type; ///< As written: "uint256", "address[]"; for tuples "tuple" or "tuple[]".
    std::string name;
    std::vector<AbiParameter> components; ///< The members of a tuple.
};

/// A contract's function as people write it: "function approve(address _spender, uint256 _value)".
struct AbiSignature {
    std::string name;
    std::vector<AbiParameter> inputs;

    /// Throws std::invalid_argument when the text is no such thing.
    static AbiSignature Parse(std::string_view text);

    /// Without names and blanks, as it is hashed: "approve(address,uint256)".
    std::string GetCanonicalForm() const;
};
