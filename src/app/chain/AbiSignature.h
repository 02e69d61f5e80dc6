#pragma once

#include <string>
#include <string_view>
#include <vector>

/// A parameter of a contract's function, or a member of a tuple.
struct AbiParameter {
    std::string type; ///< as written, such as "uint256" or "address[]"; "tuple" or "tuple[]" for tuples
    std::string name;
    std::vector<AbiParameter> components; ///< the members of a tuple
};

/// A contract function's signature, parsed from "function approve(address _spender, uint256 _value)".
struct AbiSignature {
    std::string name;
    std::vector<AbiParameter> inputs;

    /// Throws std::invalid_argument if the text isn't a valid signature.
    static AbiSignature Parse(std::string_view text);

    /// The signature without parameter names and spaces, as it is hashed: "approve(address,uint256)".
    std::string GetCanonicalForm() const;
};
